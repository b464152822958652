namespace LastCamp.Game.Actions.Framework;

/// <summary>Something lives for so many seconds.</summary>
public sealed class JudgeTimeToDead : Judge
{
    ObjBase? owner;
    float left;

    public JudgeTimeToDead initData(ObjBase obj, float DeadTime)
    {
        owner = obj;
        left = DeadTime;
        return this;
    }

    public override bool judge() => owner is { isDead: false } && (left -= Step) > 0;

    protected override void Forget() => owner = null;
}
