namespace LastCamp.Game.Actions.Framework;

/// <summary>Something lives for so many checks.</summary>
public sealed class JudgeFrame : Judge
{
    int left;

    public JudgeFrame initData(int count)
    {
        left = count;
        return this;
    }

    public override bool judge() => left-- > 0;
}
