namespace LastCamp.Game.Bots;

static partial class Checks
{
    const float SafeWithin = 7, SafeSpread = 4, RunSpeed = 6, CrateReach = 3, Apart = 4;

    /// <summary>What only a battle royale asks for: jumping off, keeping ahead of the zone, air drops, and a squad that stays together.</summary>
    static Check[] RoyaleSteps =>
    [
        new("Parachuting_AI", static (b, _) =>
        {
            if (b.Info is not { } info)
                return true;
            // In the first jump a team follows its leader.
            bool follows = info is { DiedTimes: < 1, IsLeader: false, FollowParachut: true } && ObjManager.Instance.GetAliveTeammateCount(b.charData.PvpId) >= 2;
            if (!follows)
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.Parachuting, 0, 0);
            return true;
        }),
        new("FindSecurityZonesPos_AI", static (b, _) =>
        {
            V3 at = b.trans.Position;
            if (PoisonCircleManager.Instance is not { FirstCircle: { } zone } zones || zones.InCircle(at))
                return false;
            b.charData.AFC_Pos = OnFoot(zone.getSecurityZonesPoint(at, SafeWithin, SafeSpread));
            return true;
        }),
        new("FindNextCirclePos", static (b, hurry) =>
        {
            // Goes in time: the farther away, the earlier.
            V3 at = b.trans.Position;
            if (PoisonCircleManager.Instance is not { FirstCircle: { Status: not PoisonCircleStatus.None } zone } zones || zones.InNextCircle(at))
                return false;
            float far = MathHelper.HorizontalDistance(at, zone.InnerCenter) - zone.InnerRadius;
            if (zone.Status == PoisonCircleStatus.Stay && zone.StatusRestTime > hurry * far / RunSpeed)
                return false;
            b.charData.AFC_Pos = OnFoot(zone.getSecurityZonesPoint(at, SafeWithin, zone.InnerRadius * 0.6f));
            return true;
        }) { Setting = "hurry", Usual = 1 },
        new("AirDropNearChk", static (b, most) =>
        {
            foreach (BattleBuilding building in ObjManager.Instance.GetBuildingOnList())
            {
                if (building is not AirBox crate || crate.boxItemList.Count == 0 || b.charData.AI_SearchedPointInsIdDic.ContainsKey(crate.getBuildingPvpId())
                    || SimMath.Distance(crate.trans.Position, b.trans.Position) > most || PoisonCircleManager.Instance?.InCircle(crate.trans.Position) == false)
                    continue;
                b.charData.AFC_Pos = crate.trans.Position;
                if (SimMath.Distance(crate.trans.Position, b.trans.Position) < CrateReach)
                    b.charData.AI_SearchedPointInsIdDic[crate.getBuildingPvpId()] = true;
                return true;
            }
            return false;
        }) { Setting = "distance", Usual = 150 },
        new("FarFromSquadChk", static (b, most) =>
        {
            if (CampOf(b) is not { } camp)
                return false;
            // To the first of the squad who still stands.
            foreach (PlayerBattleInfo member in camp.players.Values)
            {
                if (ObjManager.Instance.GetCharacterByPvpId(member.PvpId) is not { charData.serverDead: GameEnum.CharDeadState.Live } mate || mate.IsDeadState()
                    || mate.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting)
                    continue;
                if (mate == b || SimMath.Distance(mate.trans.Position, b.trans.Position) < most)
                    return false;
                // Each has a side of his own, or they would stand in one another.
                V3 beside = mate.trans.Position + SimMath.Euler(0, (b.Info?.OrderInTeam ?? 0) * 90, 0) * new V3(0, 0, Apart);
                b.charData.AFC_Pos = NavMesh.Nearest(beside, 1, out V3 place) ? place : mate.trans.Position;
                return true;
            }
            return false;
        }) { Setting = "distance", Usual = 45 },
    ];

    /// <summary>The nearest place on foot to a point of the map of which only the way from above is known.</summary>
    static V3 OnFoot(V3 point)
    {
        const float Sky = 400, Aside = 80;
        if (Physics.Ray(point with { Y = Sky }, new V3(0, -1, 0), out Hit ground, 2 * Sky, LayerHelper.GetGroundLayerMask()))
            point = ground.Point;
        return NavMesh.Nearest(point, Aside, out V3 place) ? place : point;
    }
}
