namespace LastCamp.Game.FrameSync;

/// <summary>Something of the character has exploded.</summary>
public sealed class CmdEvt_Char_BulletBoomHit() : CmdEvt<CmdEvt_Char_BulletBoomHit>(SynCmdType.BulletBoomHit)
{
    public int dirX;
    public V3 hitPoint;
    public int skillActionId;

    internal void Set(int skillActionId, int dirX, V3 hitPoint)
    {
        this.skillActionId = skillActionId;
        this.dirX = dirX;
        this.hitPoint = hitPoint;
    }

    public override bool Do_CmdEvent()
    {
        if (character!.charData.PvpId > 0 && ObjManager.Instance.checkDead(character))
            return false;
        DamageHelper.Battle_DefaultMode_ActionBoom_Sync(skillActionId, character, hitPoint, dirX);
        return true;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = skillActionId;
        m.Value2 = dirX;
        m.Value5 = Milli(hitPoint.X);
        m.Value6 = Milli(hitPoint.Y);
        m.SerValue1 = Milli(hitPoint.Z);
    }
}
