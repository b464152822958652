namespace LastCamp.Game.Bots;

static partial class Checks
{
    /// <summary>Metres from which a rival still shoots at somebody who kneels, and the height of his chest then.</summary>
    const float InRange = 80, KneelingChest = 0.8f;

    /// <summary>Metres between the middle of a downed mate and of whoever lifts him up.</summary>
    const float Side = 0.9f;

    /// <summary>Metres within which he does so whoever else fights him.</summary>
    const float Near = 15;

    /// <summary>Seconds that a downed mate must have left for others to see to his rival first.</summary>
    const float InTime = 15;

    /// <summary>Whoever has fewer points than this, and was hit within so many seconds, thinks of himself.</summary>
    const int Weak = 50;
    const float Lately = 2;

    static Check[] Team =>
    [
        new("CanRescueActionChk_AI", static (b, reach) =>
        {
            // Another mate may have been quicker: two who kneel beside him would break each other's help off.
            if (ObjManager.Instance.GetCharacterByPvpId(b.RescuePvpId) is not { charData.serverDead: GameEnum.CharDeadState.NearDead } mate
                || mate.charData.currentBaseAction == GameEnum.ActionLabel.BeRescued)
                return false;
            V3 place = mate.trans.Position;
            if (SimMath.Distance(place, b.trans.Position) <= reach)
                return true;
            b.charData.AFC_Pos = AtHisSide(place, b.trans.Position);
            return false;
        }) { Setting = "distance", Usual = 0.5f },
        new("LiftsChk", static (b, _) => b.charData.currentBaseAction == GameEnum.ActionLabel.Rescue && !IsAtRisk(b)),
        new("BeRescuedDisChk_AI", static (b, near) => !HasMateNear(b, near)) { Setting = "distance", Usual = 4 },
        new("RescuedTeamInDisChk_AI", static (b, near) => CampOf(b) is null ? null : HasMateNear(b, near))
            { Setting = "distance", Usual = 4, No = TaskResult.Running },
        new("RescuedTeamInDisChkOnce_AI", static (b, near) => HasMateNear(b, near)) { Setting = "distance", Usual = 4 },
        new("MateIsWatchedChk", static (b, _) =>
        {
            foreach (Player mate in new Squad(b))
            {
                if (mate.charData.serverDead != GameEnum.CharDeadState.NearDead || SimMath.Distance(mate.trans.Position, b.trans.Position) > InRange
                    || WatcherOf(b, mate) is not { } rival)
                    continue;
                b.FocusTarget = rival;
                return true;
            }
            return false;
        }),
    ];

    internal static CampBattleInfo? CampOf(Player b) => b.Info is { } info ? BattleData.Instance.GetCamp(info.Camp) : null;

    /// <summary>
    /// The rival who would shoot a bot that kneels beside this mate now: he has hit one of the squad, and still sees the place. Nobody,
    /// when another mate keeps him busy from farther away, or the downed has no time for that.
    /// </summary>
    internal static Player? WatcherOf(Player b, Player downed)
    {
        CharData data = downed.charData;
        if (data.HPCur < InTime * (data.GetRescueItem()?.FallingInjury ?? 0))
            return null;
        V3 chest = downed.trans.Position + new V3(0, KneelingChest, 0);
        List<Player> all = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < all.Count; i++)
        {
            Player rival = all[i];
            float far = SimMath.Distance(rival.trans.Position, chest);
            if (rival.charData.camp != b.charData.camp && IsUp(rival) && far < InRange && HasHurtSquad(b, rival) && (far < Near || !IsFought(b, rival))
                && !Physics.Line(rival.RuleBone(HumanBone.Head), chest, out _, LayerHelper.GetGroundLayerMask()))
                return rival;
        }
        return null;
    }

    /// <summary>Whether a bot is being shot and won't stand much more of it. Else it goes on with what it does for a mate.</summary>
    internal static bool IsAtRisk(Player b) => b.charData.HPCur < Weak && ObjManager.Instance.GetTimeDiff(b.charData.inHurtStateFrame) < Lately;

    /// <summary>Where somebody who comes from there kneels beside the downed, not in him, unless a wall stands there.</summary>
    static V3 AtHisSide(V3 downed, V3 from)
    {
        V3 up = new(0, KneelingChest, 0), side = downed + SimMath.Normalize((from - downed) with { Y = 0 }) * Side;
        return NavMesh.Nearest(side, Side / 2, out V3 place) && !Physics.Line(downed + up, place + up, out _, LayerHelper.GetGroundLayerMask()) ? place : downed;
    }

    static bool Attacks(Player mate, Player rival) =>
        mate.FocusTarget == rival && mate.charData is { serverDead: GameEnum.CharDeadState.Live, aIState: GameEnum.AIState.Attack };

    static bool IsFought(Player b, Player rival)
    {
        foreach (Player mate in new Squad(b))
        {
            if (mate != b && Attacks(mate, rival))
                return true;
        }
        return false;
    }

    static bool HasHurtSquad(Player b, Player rival)
    {
        foreach (Player mate in new Squad(b))
        {
            if (mate.charData.HurtDic.ContainsKey(rival.charData.PvpId))
                return true;
        }
        return false;
    }

    static bool HasMateNear(Player b, float distance)
    {
        foreach (Player mate in new Squad(b))
        {
            if (mate != b && mate.charData.serverDead == GameEnum.CharDeadState.Live && SimMath.Distance(mate.trans.Position, b.trans.Position) < distance)
                return true;
        }
        return false;
    }
}
