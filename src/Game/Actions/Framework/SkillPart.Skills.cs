namespace LastCamp.Game.Actions.Framework;

public sealed partial class SkillPart
{
    /// <summary>Seconds until an ultimate skill can be used after it was changed.</summary>
    const float ChangedUltimateWait = 10;

    public Skill? ActiveSkill;

    // The skills of the last life, for the next one.
    Skill? spareSkill, spareUltimate;

    public ISkill? UltimateSkill;
    public PassiveSkill? passiveSkill;
    public PassiveSkill? extra_PassiveSkill1;
    public PassiveSkill? extra_PassiveSkill2;

    public void ClearSkills()
    {
        DropActiveSkill();
        ClearUltimateSKill();
        Drop(ref passiveSkill);
        Drop(ref extra_PassiveSkill1);
        Drop(ref extra_PassiveSkill2);
        currentSkillGrendadeId = 0;
    }

    /// <summary>Whether the character has this skill, and shoots with it.</summary>
    internal bool HasShot(int skillId) =>
        ExcelData.Skill.Find(skillId) is { HitBoomSkillId: not 0 } && (ActiveSkill?.skillId == skillId || (UltimateSkill as Skill)?.skillId == skillId);

    /// <summary>Makes the skills that the character's data names. The ultimate skill comes during the battle.</summary>
    public void ResetSkills()
    {
        ClearSkills();
        if (_char is not { } owner)
            return;
        CharData data = owner.charData;
        if (data.ActiveSkillId != 0)
            ActiveSkill = Renew(ref spareSkill, owner, data.ActiveSkillId);
        passiveSkill = Make(owner, data.PassiveSkillId);
        extra_PassiveSkill1 = Make(owner, data.extraPassiveSkillId1);
        extra_PassiveSkill2 = Make(owner, data.extraPassiveSkillId2);
    }

    /// <summary>Makes the ultimate skill, which may be one to use or one that works by itself.</summary>
    public void CreatUltimateSKillById()
    {
        if (_char is not { } owner)
            return;
        int id = owner.charData.UltimateSkillId;
        if (ExcelData.Skill.ContainsKey(id))
            UltimateSkill = Renew(ref spareUltimate, owner, id);
        else if (ExcelData.PassiveSkill.ContainsKey(id))
            UltimateSkill = Make(owner, id);
    }

    /// <summary>Lets the character use his ultimate skill at once.</summary>
    public void ChargeUltimateSkill()
    {
        if (_char is not { } owner)
            return;
        owner.charData.AngerCur = owner.charData.AngerMax;
        if (UltimateSkill is null)
            CreatUltimateSKillById();
        (UltimateSkill as Skill)?.Reset();
    }

    /// <summary>The character has another ultimate skill now; it has to load first.</summary>
    public void ResetUltimateSkill()
    {
        ClearUltimateSKill();
        if (_char is not { } owner || owner.charData.UltimateSkillId == 0)
            return;
        CreatUltimateSKillById();
        if (UltimateSkill is not { } skill)
            return;
        skill.isActiving = false;
        skill.activeLiftTime = 0;
        skill.liftTime = ChangedUltimateWait;
        skill.isCDing = true;
        if (owner.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_UltimateSkill_Change);
    }

    public void ClearUltimateSKill()
    {
        UltimateSkill?.Release();
        spareUltimate = UltimateSkill as Skill ?? spareUltimate;
        UltimateSkill = null;
    }

    public bool hasPassiveSkill(int type) =>
        passiveSkill?.Type == type || extra_PassiveSkill1?.Type == type || extra_PassiveSkill2?.Type == type;

    /// <summary>Takes a share of the whole cooldown off what is left of it.</summary>
    public void ChangeSkillCD(float rate)
    {
        if (ActiveSkill is { isCDing: true } skill)
            skill.liftTime -= skill.maxTime * rate;
    }

    /// <summary>After some skills the others have to wait too.</summary>
    public void setLinkCD(float liftLinkTime)
    {
        Wait(ActiveSkill, liftLinkTime);
        Wait(UltimateSkill, liftLinkTime);
    }

    void UpdateSkills()
    {
        ActiveSkill?.onUpdate();
        UltimateSkill?.onUpdate();
        passiveSkill?.onUpdate();
        extra_PassiveSkill1?.onUpdate();
        extra_PassiveSkill2?.onUpdate();
    }

    void DropActiveSkill()
    {
        if (ActiveSkill is null)
            return;
        ActiveSkill.character = null;
        ActiveSkill.skillitem = null;
        (spareSkill, ActiveSkill) = (ActiveSkill, null);
    }

    static Skill Renew(ref Skill? spare, Character owner, int id)
    {
        spare?.Begin(owner, id);
        (Skill skill, spare) = (spare ?? new Skill(owner, id), null);
        return skill;
    }

    static PassiveSkill? Make(Character owner, int id)
    {
        if (id == 0)
            return null;
        PassiveSkill? made = Peer.Current.Get<SparePassives>().Take(owner, id);
        made?.onPassiveSkillExecute();
        return made;
    }

    static void Drop(ref PassiveSkill? skill)
    {
        skill?.Release();
        Peer.Current.Get<SparePassives>().Keep(skill);
        skill = null;
    }

    static void Wait(ISkill? skill, float seconds)
    {
        if (skill is null || skill.liftTime >= seconds)
            return;
        skill.liftTime = seconds;
        skill.isCDing = true;
    }
}
