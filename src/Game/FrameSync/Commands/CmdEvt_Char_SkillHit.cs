namespace LastCamp.Game.FrameSync;

/// <summary>A blow or a skill of the character has hit somebody; every peer tests the report before it counts.</summary>
public sealed class CmdEvt_Char_SkillHit() : CmdEvt<CmdEvt_Char_SkillHit>(SynCmdType.SkillHit, CharEvent.Char_SkillHit)
{
    public int actionLabelId;
    public int dirX;
    public int beaterPvpId;
    public V3 hitPoint;
    public int skillActionId;

    internal CmdEvt_Char_SkillHit Set(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint)
    {
        this.actionLabelId = actionLabelId;
        this.skillActionId = skillActionId;
        this.dirX = dirX;
        this.beaterPvpId = beaterPvpId;
        this.hitPoint = hitPoint;
        return this;
    }

    internal override bool Settle(BattleCmdMsg m) => ObjManager.Instance.GetCharacterByPvpId(m.Value4) is not null;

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

    protected override void Fields(ref CmdValues v)
    {
        v.Next(ref actionLabelId);
        v.Next(ref dirX);
        v.Next(ref skillActionId);
        v.Next(ref beaterPvpId);
        v.Next(ref hitPoint);
    }
}

public sealed partial class CmdPart
{
    public void On_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint) => Raise(Open<CmdEvt_Char_SkillHit>()?.Set(actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint));
    public void Do_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint) => Apply(Open<CmdEvt_Char_SkillHit>()?.Set(actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint));
}
