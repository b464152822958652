namespace LastCamp.Game.FrameSync;

/// <summary>A blow or a skill of the character has hit somebody. A battle server tests the report before anybody carries it out.</summary>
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

    /// <summary>Whom an explosion reaches is said by whoever decides the battle.</summary>
    internal static bool IsBurst(int skillId) => ExcelData.Skill.Find(skillId)?.SkillType == (int)GameEnum.SkillType.BaseAction;

    internal override bool IsHonest(BattleCmdMsg m, int sender) => !IsBurst(m.Value3);

    /// <summary>A hit that cannot be loses its victim, so that nobody else feels it either.</summary>
    internal override bool Settle(BattleCmdMsg m)
    {
        if (ObjManager.Instance.GetCharacterByPvpId(m.Value4) is not { } victim)
            return false;
        if (!Decides || (IsBurst(m.Value3) && !victim.charData.beGod))
            return true;
        if (IsBurst(m.Value3) || !HasHit(m.Value3, victim, new V3(m.Value5, m.Value6, m.SerValue1) / 1000, Early))
        {
            m.Value4 = 0;
            return false;
        }
        if (!character!.charData.Is_AI)
            m.Value1 = ActionManager.instance.getActionID(LabelOf(m.Value1, m.Value3, m.Value4));
        return true;
    }

    /// <summary>Blows that a device may tell before the server sees them. Whoever reels on the server strikes on until his device feels that.</summary>
    int Early => character!.GetCurStateID() == GameEnum.CharState.Char_Hurt ? 2 : 1;

    /// <summary>How it hits: nobody's fireball throws down as a blow does.</summary>
    string LabelOf(int told, int skill, int victim) =>
        skill == 0 ? SyncServerGameFrame.Instance!.Claims.SwingOf(character!, ActionManager.instance.getActionLabelById(told), victim)
        : ExcelData.Skill.Find(skill)?.ActionLabel ?? GameEnum.ActionLabel.UpAttack;

    public override bool Do_CmdEvent()
    {
        if (ObjManager.Instance.GetCharacterByPvpId(beaterPvpId) is not { } target)
            return true;
        if ((character!.charData.PvpId > 0 && ObjManager.Instance.checkDead(character)) || (Decides && target.charData.beGod))
            return false;
        DamageHelper.Battle_DefaultMode_ActionDamage_Sync(ActionManager.instance.getActionLabelById(actionLabelId), dirX, character, target, skillActionId);
        return true;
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
    public void On_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint, bool isServerSync = false) =>
        Raise(Open<CmdEvt_Char_SkillHit>()?.Set(actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint), isServerSync);

    public void Do_Char_SkillHit(int actionLabelId, int skillActionId, int dirX, int beaterPvpId, V3 hitPoint) => Apply(Open<CmdEvt_Char_SkillHit>()?.Set(actionLabelId, skillActionId, dirX, beaterPvpId, hitPoint));
}
