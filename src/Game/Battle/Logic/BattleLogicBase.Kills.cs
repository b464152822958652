namespace LastCamp.Game.Battle;

public abstract partial class BattleLogicBase
{
    /// <summary>Books a kill. Every peer runs the same frames, so the records stay the same everywhere.</summary>
    protected virtual void OnPlayerKilled(KillInfo kill)
    {
        PlayerBattleInfo? victim = Data.GetPlayerByPvpId(kill.victimPvpId);
        if (kill.damageType == GameEnum.DamageType.PoisonCircle)
        {
            BookDeath(victim, kill);
            BookAssists(victim, kill);
            return;
        }
        if (Data.GetPlayerByPvpId(kill.killerPvpId) is not { } killer || victim is null)
        {
            DebugLog.Log("A kill names an unknown player:", kill.killerPvpId, kill.victimPvpId);
            return;
        }
        BookDeath(victim, kill);
        if (killer == victim)
            return;
        if (killer.Camp == victim.Camp)
        {
            killer.KillTeammateTimes++;
            BookAssists(victim, kill);
            return;
        }
        Data.AddKillTimes(killer.PvpId, kill.damageType, KillDistance(killer, victim));
        Data.AddPlayerScore(killer.PvpId, kill.damageType == GameEnum.DamageType.Skill ? GameConfig.SkillKillScore : GameConfig.NormalKillScore);
        BookAssists(victim, kill);
        if (kill.weaponId >= 1)
            killer.AddWeaponKillTimes(kill.weaponId);
    }

    static void BookDeath(PlayerBattleInfo? victim, in KillInfo kill)
    {
        if (victim is null)
            return;
        victim.DiedTimes++;
        victim.LastDeadPosition = kill.position;
    }

    /// <summary>Whoever else hurt the victim gets a share, a larger one from half its life on.</summary>
    static void BookAssists(PlayerBattleInfo? victim, in KillInfo kill)
    {
        if (victim is null || kill.hurtDict is null)
            return;
        int half = (Objects.GetCharacterByPvpId(kill.victimPvpId)?.charData.HpMax ?? 0) / 2;
        foreach ((int pvpId, int damage) in kill.hurtDict)
        {
            if (pvpId < 1 || pvpId == kill.killerPvpId || Data.GetPlayerByPvpId(pvpId) is not { } helper
                || helper.TeamId == victim.TeamId || helper.Camp == victim.Camp)
                continue;
            helper.AssistTimes++;
            if (damage < 1)
                continue;
            if (damage >= half)
            {
                helper.SevereWoundTimes++;
                Data.AddPlayerScore(pvpId, GameConfig.SevereWoundScore);
            }
            else
            {
                helper.SlightWoundTimes++;
                Data.AddPlayerScore(pvpId, GameConfig.SlightWoundScore);
            }
        }
    }

    static int KillDistance(PlayerBattleInfo killer, PlayerBattleInfo victim)
    {
        // The knock-down was the shot that counted.
        if (Settings.modeType == GameEnum.BattleModeType.BattleRoyale && victim.atkDownPvpId == killer.PvpId && victim.atkDownDistance > 0)
            return victim.atkDownDistance;
        return Objects.GetCharacterByPvpId(killer.PvpId) is { } from && Objects.GetCharacterByPvpId(victim.PvpId) is { } to
            ? (int)SimMath.Distance(from.nodeTrans.Position, to.nodeTrans.Position)
            : 0;
    }
}
