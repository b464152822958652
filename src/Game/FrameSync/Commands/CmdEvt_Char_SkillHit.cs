namespace LastCamp.Game.FrameSync;

/// <summary>A blow or a skill of the character has hit somebody; every peer tests the report before it counts.</summary>
public sealed class CmdEvt_Char_SkillHit() : CmdEvt<CmdEvt_Char_SkillHit>(SynCmdType.SkillHit)
{
    public int actionLabelId;
    public int dirX;
    public int beaterPvpId;
    public V3 hitPoint;
    public int skillActionId;

    internal void Set(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint)
    {
        this.actionLabelId = actionLabelId;
        this.skillActionId = skillActionId;
        this.dirX = dirX;
        this.beaterPvpId = beaterPvpId;
        this.hitPoint = hitPoint;
    }

    public override bool Do_CmdEvent()
    {
        if (ObjManager.Instance.GetCharacterByPvpId(beaterPvpId) is not { } target)
            return true;
        CharData attacker = character!.charData;
        if (attacker.PvpId > 0 && ObjManager.Instance.checkDead(character))
            return false;
        float off = target.getBodyDic(hitPoint, 0, false);
        if ((off <= target.charData.BodyHeight && !target.charData.beGod) || SyncDeadReplay.isDeadRePlay)
        {
            string label = ActionManager.instance.getActionLabelById(actionLabelId);
            DamageHelper.Battle_DefaultMode_ActionDamage_Sync(label, dirX, character, target, skillActionId);
            return true;
        }
        if (GameSettings.IsServerPort)
            Log.Write(Level.Error, $"CmdEvt_Char_SkillHit  Err >>>>>>>>>>>>>>> hitDic {off} {actionLabelId} {skillActionId} {attacker.PvpId} {beaterPvpId}");
        return false;
    }

    protected override void Encode(BattleCmdMsg m)
    {
        m.Value1 = actionLabelId;
        m.Value2 = dirX;
        m.Value3 = skillActionId;
        m.Value4 = beaterPvpId;
        m.Value5 = Milli(hitPoint.X);
        m.Value6 = Milli(hitPoint.Y);
        m.SerValue1 = Milli(hitPoint.Z);
    }
}
