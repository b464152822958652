namespace LastCamp.Game.Actions.Framework;

/// <summary>Something lives for so many seconds and the frame on which they end.</summary>
public sealed class JudgeTime : Judge
{
    float left;

    public JudgeTime initData(float seconds)
    {
        left = seconds;
        return this;
    }

    public override bool judge()
    {
        bool lives = left > 0;
        left -= Step;
        return lives;
    }
}
