namespace LastCamp.Game.FrameSync;

/// <summary>A copy of what one animation layer plays.</summary>
public sealed class RePlayAniPartData
{
    public string curAniName = "";
    public float fBlendTime = 0.25f;
    public bool isPlay;
    public float time;
    public float speed = 1;
    public float totalTime = 1;
    public int loop = 1;
    public bool isPause;
    public bool playEndStop;
}
