namespace LastCamp.Game.Bots;

/// <summary>How often bots fire and hit, beside ones that want to win: by their level, whom they shoot at, and whose camp he belongs to.</summary>
static class Restraint
{
    /// <summary>How well the mates of somebody hit who isn't at his keys.</summary>
    const float HalfHearted = 0.5f, Listless = 0.25f;

    /// <summary>
    /// How many shots at a person from afar hit at least once the second ring closes on the Island, as long as he moves. Whoever stands is hit as
    /// anybody then, or rivals would seem to let him live; so are his mates.
    /// </summary>
    const float LateHitRate = 0.2f;

    /// <summary>Seconds until then in which the rates rise.</summary>
    const float Rise = 180;

    static bool IsOnIsland => GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;

    /// <summary>How many of a bot's well aimed shots go where they should; the others pass the victim, for all to see.</summary>
    public static float ShotRate(Player shooter, Player victim)
    {
        float share = HitShare(shooter, victim);
        return Hesitates(victim) ? MathF.Sqrt(share) : share;
    }

    /// <summary>How often a bot fires, beside one that wants to win.</summary>
    public static float TriggerRate(Player shooter, Player victim) => Hesitates(victim) ? ShotRate(shooter, victim) : 1;

    /// <summary>Whoever is to be hit seldom is shot at seldom, too: ten shots past somebody who stands still look like a favour.</summary>
    static bool Hesitates(Player victim) => IsOnIsland || !victim.charData.Is_AI;

    /// <summary>How many hits a bot lands in a while, beside one that wants to win.</summary>
    static float HitShare(Player shooter, Player victim)
    {
        if (!shooter.charData.Is_AI || ExcelData.AILevel.Find(shooter.charData.AI_Level) is not { } level)
            return 1;
        return IsOnIsland ? IslandRate(level, shooter, victim) : RoundRate(level, shooter, victim);
    }

    /// <summary>
    /// Whoever is out on the Island mostly stays out. So the lower levels miss people there, though less at arm's length, and their mates, too,
    /// until the first ring closes; from then on less and less. Whoever isn't at his keys is worth no such care, and his mates don't carry him.
    /// </summary>
    static float IslandRate(ExcelData.AILevelItem level, Player shooter, Player victim)
    {
        if (CampOf(shooter) is { HasPeople: true, IsPlayed: false })
            return Listless;
        if (CampOf(victim) is not { IsPlayed: true })
            return 1;
        float early = level.Atk_RoyaleHitRate, late = victim.charData.Is_AI || Stands(victim) ? 1 : MathF.Max(early, LateHitRate);
        float rate = SimMath.Lerp(late, early, PoisonCircleManager.SecondsToShrink(2) / Rise);
        return victim.charData.Is_AI ? rate : ByDistance(MathF.Max(level.Atk_CloseHitRate, rate), rate, shooter, victim);
    }

    /// <summary>
    /// What people do should decide a round. So they are hit less while they are at their keys, and mates don't carry whoever isn't. Bots also miss
    /// each other, or somebody would soon be the last of his camp, and where the beaten come back, more so from afar. On the higher levels the mates
    /// alone are no match for a full camp.
    /// </summary>
    static float RoundRate(ExcelData.AILevelItem level, Player shooter, Player victim)
    {
        if (!victim.charData.Is_AI)
            return CampOf(victim) is { IsPlayed: true } ? level.Atk_HitRate : 1;
        bool comesBack = GameSettings.Instance.modeType == GameEnum.BattleModeType.TeamMode;
        float rate = comesBack ? ByDistance(level.Atk_CloseBotHitRate, level.Atk_BotHitRate, shooter, victim) : level.Atk_CloseBotHitRate;
        if (CampOf(victim) is { HasPeople: true } || CampOf(shooter) is not { HasPeople: true } camp)
            return rate;
        return rate * level.Atk_MateHitRate * (camp.IsPlayed ? 1 : HalfHearted);
    }

    static float ByDistance(float close, float far, Player shooter, Player victim)
    {
        const float Close = 4, Far = 20;
        return SimMath.Lerp(close, far, (SimMath.Distance(shooter.trans.Position, victim.trans.Position) - Close) / (Far - Close));
    }

    static bool Stands(Player player) => player.charData.currentBaseAction is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch;

    static CampBattleInfo? CampOf(Player member) => BattleData.Instance.GetCamp(member.charData.camp);
}
