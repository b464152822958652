/*
 * Builds passive skills from their table rows and gives them a common life. Create looks the row
 * up, has FaultOf check it and picks the class for its kind; onPassiveSkillExecute then applies
 * the effect. Release undoes the effect, drops listeners and forgets the player, after which
 * ServeAgain can hand the object to another character if CanServeAgain allows it. Subclasses read
 * their numbers from value1 and value2 without checking lengths, relying on FaultOf having done
 * so.
 */
namespace LastCamp.Game.Buffs;

/// <summary>An ability that works by itself as long as its player has it. Its row's type says which kind it is.</summary>
[AutoRegistLua]
public class PassiveSkill : SkillTime, ISkill
{
    public readonly int Type;
    /// <summary>
    /// Null after Release and for a character that is not a Player, so subclasses test it before
    /// use.
    /// </summary>
    protected Player? obj;
    protected readonly int[] value1;
    protected readonly int[] value2;
    protected readonly float maxActiveLiftTime;

    public PassiveSkill(Character character, int passiveSkillId)
    {
        // Throws for an id that the table lacks; Create tests for that first.
        ExcelData.PassiveSkillItem row = ExcelData.PassiveSkill[passiveSkillId];
        obj = character as Player;
        skillId = passiveSkillId;
        isPassiveSkill = true;
        Type = row.Type;
        value1 = row.Value1 ?? [];
        value2 = row.Value2 ?? [];
        // The table counts in milliseconds and the skill in seconds: 2500 becomes 2.5.
        maxTime = row.SkillCD / 1000f;
        // Zero stands for no time limit of its own, and Activate then leaves activeLiftTime alone.
        maxActiveLiftTime = row.ActivingTime >= 1 ? row.ActivingTime / 1000f : 0;
    }

    private protected PassiveKind Kind => (PassiveKind)Type;

    /// <summary>Makes the passive skill of a row, not yet applied; null for an unknown id.</summary>
    public static PassiveSkill? Create(Character character, int passiveSkillId)
    {
        if (!ExcelData.PassiveSkill.TryGetValue(passiveSkillId, out ExcelData.PassiveSkillItem? row))
        {
            DebugLog.LogError("ExcelData PassiveSkill err id", passiveSkillId);
            return null;
        }
        if (FaultOf(row) is { } fault)
        {
            DebugLog.LogError("PassiveSkill", passiveSkillId, fault);
            // A row with too few values gets the plain skill, which applies nothing, because a
            // subclass would index past the end of its arrays.
            return new PassiveSkill(character, passiveSkillId);
        }
        // The order of the arms matters: kinds with a class of their own come first, and the range
        // then catches the rest from 1 to 21. Type 6 becomes PassiveStats, type 10 PassiveBuffs,
        // and type 22 the plain skill.
        return (PassiveKind)row.Type switch
        {
            PassiveKind.PassiveHurtAddBuff or PassiveKind.PassiveMarkEnemy => new PassiveBuffs(character, passiveSkillId),
            PassiveKind.PassiveDamageInTimeAddBuff => new PassiveDamageInTimeAddBuff(character, passiveSkillId),
            PassiveKind.PassiveNearDeathInvisible => new PassiveNearDeathInvisible(character, passiveSkillId),
            PassiveKind.PassiveBeatBack => new PassiveBeatBack(character, passiveSkillId),
            PassiveKind.PassiveMiniShield => new PassiveMiniShield(character, passiveSkillId),
            PassiveKind.PassiveAuditoryUp => new PassiveAuditoryUp(character, passiveSkillId),
            PassiveKind.PassvieNoBattleRecovery or PassiveKind.PassvieNoBattleRecoveryArmor => new PassvieNoBattleRecovery(character, passiveSkillId),
            PassiveKind.PassiveFirstHitDamage => new PassiveFirstHitDamage(character, passiveSkillId),
            PassiveKind.PassvieDeadBoxAtkerFollow => new PassvieDeadBoxAtkerFollow(character, passiveSkillId),
            >= PassiveKind.PassiveHurtAddBuff and <= PassiveKind.PassiveQuickReload => new PassiveStats(character, passiveSkillId),
            _ => new PassiveSkill(character, passiveSkillId),
        };
    }

    /// <summary>What is wrong with a row of the table, or null.</summary>
    public static string? FaultOf(ExcelData.PassiveSkillItem row)
    {
        (int needs1, int needs2) = (PassiveKind)row.Type switch
        {
            PassiveKind.PassiveBombMaster => (3, 0),
            PassiveKind.PassiveAuditoryUp => (1, 2),
            PassiveKind.PassiveActionCostTime or PassiveKind.PassiveNearDeathInvisible or PassiveKind.PassiveBeatBack or PassiveKind.PassiveMiniShield
                or PassiveKind.PassvieNoBattleRecovery or PassiveKind.PassvieNoBattleRecoveryArmor => (1, 1),
            PassiveKind.PassiveDamageInTimeAddBuff or PassiveKind.PassvieDeadBoxAtkerFollow => (0, 1),
            PassiveKind.PassiveBulletAOE or PassiveKind.PassvieSilentFootsteps => (0, 0),
            >= PassiveKind.PassiveHurtAddBuff and <= PassiveKind.PassiveQuickReload => (1, 0),
            _ => (0, 0),
        };
        // A missing array counts as length 0. A row of type 13 with one value in each array fails,
        // since that kind needs 1 and 2; longer arrays pass.
        int first = row.Value1?.Length ?? 0, second = row.Value2?.Length ?? 0;
        return first < needs1 || second < needs2 ? $"kind {row.Type} needs {needs1} and {needs2} values, not {first} and {second}" : null;
    }

    /// <summary>
    /// There is no button to press, so the skill never reports itself usable.
    /// </summary>
    public bool chkCanUseSKill() => false;
    public bool UseSkill() => false;
    public string SkillActionLabel() => "passSkill_" + skillId;

    public virtual void onPassiveSkillExecute() { }

    /// <summary>Undoes what the skill applied.</summary>
    public virtual void onBackUp() { }

    /// <summary>Lets go of listeners and the like.</summary>
    public virtual void onRelease() { }

    public void Release()
    {
        // The effect is undone while obj is still set, since onBackUp reaches the player's data
        // through it.
        onBackUp();
        onRelease();
        obj = null;
    }

    /// <summary>The released skill may serve a character's next life: it keeps nothing but what this base has.</summary>
    internal virtual bool CanServeAgain => false;

    /// <summary>
    /// For a skill that has been released: it gets its new player and a Reset, while the row's
    /// values stay from the constructor. The effect still has to be applied with
    /// onPassiveSkillExecute.
    /// </summary>
    internal void ServeAgain(Character character)
    {
        obj = character as Player;
        Reset();
    }

    /// <summary>Lights the skill up, for its time when it has one.</summary>
    protected void Activate()
    {
        isActiving = true;
        if (maxActiveLiftTime > 0)
            activeLiftTime = maxActiveLiftTime;
    }
}
