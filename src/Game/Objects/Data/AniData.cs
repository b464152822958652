namespace LastCamp.Game.Objects;

/// <summary>An animation to play: on which clip, how long, how fast, how often.</summary>
public sealed class AniData
{
    public string curAniName = "";
    public float nTotalTime = 1;
    public float fSpeed = 1;
    public float fBlendTime = 0.25f;
    public int nLoop = 1;
}
