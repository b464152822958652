namespace LastCamp.Game.Actions.Framework;

/// <summary>Something lives as long as a character stays near, like buffs that need their caster.</summary>
public sealed class JudgeCharacterOutDic : Judge
{
    IWorldObject? obj;
    Character? target;
    float reach;

    public JudgeCharacterOutDic initData(IWorldObject obj, Character target, float reach)
    {
        this.obj = obj;
        this.target = target;
        this.reach = reach;
        return this;
    }

    public override bool judge() =>
        obj is { isDead: false } && target is not null && !target.IsDeadState() && target.getDic(obj.trans.Position, 0, true, false) <= reach;

    protected override void Forget()
    {
        obj = null;
        target = null;
    }
}
