/*
 * Recomputes a damage bonus from the player's missing hit points on each update and writes it to
 * BeatBackDamageRateBuff. The value is set whole, not added to, so undoing it means writing 0.
 */
namespace LastCamp.Game.Buffs;

/// <summary>The worse the player is hurt, the more damage its guns do.</summary>
sealed class PassiveBeatBack : PassiveSkill
{
    readonly int incDamageRate, maxIncDamageRate;

    public PassiveBeatBack(Character character, int passiveSkillId) : base(character, passiveSkillId)
    {
        incDamageRate = value2[0];
        // Without a second value the cap is four steps' worth: a rate of 5 gives 20.
        maxIncDamageRate = value2.Length > 1 ? value2[1] : 4 * incDamageRate;
        if (value2.Length < 2 && character.charData is { } data)
            DebugLog.LogError(">>>>>value2 len err PassiveBeatBack <<<<<<<<<<",
                $"{passiveSkillId} {data.PvpId} {data.charId} {data.PassiveSkillId} {data.extraPassiveSkillId1} {data.extraPassiveSkillId2}");
    }

    public override void onPassiveSkillExecute() => Check();

    public override void onUpdate()
    {
        base.onUpdate();
        Check();
    }

    public override void onBackUp()
    {
        if (obj is { charData: { } data })
            data.BeatBackDamageRateBuff = 0;
    }

    void Check()
    {
        if (obj is not { charData: { } data } player)
            return;
        // At a rate of 5 and a cap of 20, three steps give 15 and six give 20.
        data.BeatBackDamageRateBuff = Math.Clamp(BuffBeatBack.MissingSteps(data, value1[0]) * incDamageRate, 0, maxIncDamageRate);
        // Lights up below the maximum and goes out when both values are equal.
        if (player.isCamTarget())
            isActiving = isActiving ? data.HPCur != data.HpMax : data.HPCur < data.HpMax;
    }
}
