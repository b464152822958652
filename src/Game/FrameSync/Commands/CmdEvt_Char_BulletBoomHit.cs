namespace LastCamp.Game.FrameSync;

/// <summary>Something of the character has exploded.</summary>
public sealed class CmdEvt_Char_BulletBoomHit() : CmdEvt<CmdEvt_Char_BulletBoomHit>(SynCmdType.BulletBoomHit, CharEvent.Char_ButtleBoomHit)
{
    public int dirX;
    public V3 hitPoint;
    public int skillActionId;

    internal CmdEvt_Char_BulletBoomHit Set(int skillActionId, int dirX, V3 hitPoint)
    {
        this.skillActionId = skillActionId;
        this.dirX = dirX;
        this.hitPoint = hitPoint;
        return this;
    }

    internal override bool IsHonest(BattleCmdMsg m, int sender) => !CmdEvt_Char_SkillHit.IsBurst(m.Value1);

    /// <summary>An explosion that cannot be loses its skill, so that nobody feels it.</summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (Decides && !CmdEvt_Char_SkillHit.IsBurst(m.Value1) && !HasHit(m.Value1, null, new V3(m.Value5, m.Value6, m.SerValue1) / 1000))
            m.Value1 = 0;
        return m.Value1 != 0;
    }

    public override bool Do_CmdEvent()
    {
        if (character!.charData.PvpId > 0 && ObjManager.Instance.checkDead(character))
            return false;
        DamageHelper.Battle_DefaultMode_ActionBoom_Sync(skillActionId, character, hitPoint, dirX);
        return true;
    }

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref skillActionId);
        v.Next(ref dirX);
        v.Go(4);
        v.Next(ref hitPoint);
    }
}

public sealed partial class CmdPart
{
    public void On_Char_BulletBoomHit(int skillActionId, int dirX, V3 hitPoint, bool isServerSync = false) =>
        Raise(Open<CmdEvt_Char_BulletBoomHit>()?.Set(skillActionId, dirX, hitPoint), isServerSync);

    public void Do_Char_BulletBoomHit(int skillActionId, int dirX, V3 hitPoint) => Apply(Open<CmdEvt_Char_BulletBoomHit>()?.Set(skillActionId, dirX, hitPoint));
}
