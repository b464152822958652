namespace LastCamp.Game.Actions.Framework;

/// <summary>Something lives for so many seconds.</summary>
public sealed class JudgeTimeToDead : Judge
{
    ObjBase? owner;
    float left;

    public JudgeTimeToDead initData(ObjBase obj, float seconds)
    {
        owner = obj;
        left = seconds;
        return this;
    }

    public override bool judge() => owner is { isDead: false } && (left -= Step) > 0;

    protected override void Forget() => owner = null;
}
