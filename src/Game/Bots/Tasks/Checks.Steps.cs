namespace LastCamp.Game.Bots;

static partial class Checks
{
    const float SafeWithin = 7, SafeSpread = 4, RunSpeed = 6, StrikeTurn = 8, CrateReach = 3, Beside = 0.7f, Leap = 5, Apart = 4;

    static Check[] Steps =>
    [
        new("ChangeState_AI", static (b, state) =>
        {
            CharData data = b.charData;
            if (data.aIState != GameEnum.AIState.Attack && (data.Btn_Fire || data.Btn_LeftFire))
            {
                b.GetCmdPart().On_Attack(0, 0);
                b.GetCmdPart().On_KeyState(GameEnum.KeyInput.Skill_1, 0, 0);
            }
            data.aIState = (GameEnum.AIState)(int)state;
            return true;
        })
        {
            Setting = "State",
            Kind = typeof(GameEnum.AIState),
            Otherwise = static (b, state) =>
            {
                if ((int)state != (int)GameEnum.AIState.WaitForReborn)
                    return false;
                if (b is not null)
                    b.charData.aIState = GameEnum.AIState.WaitForReborn;
                return true;
            },
        },
        new("ChangeTargetToTheMostHurt_AI", static (b, _) =>
        {
            if (b.charData.mostHurtMePvpId != -1 && ObjManager.Instance.GetCharacterByPvpId(b.charData.mostHurtMePvpId) is { } worst)
                b.FocusTarget = worst;
            return true;
        }),
        new("StopMove_AI", static (b, _) =>
        {
            b.GetCmdPart().On_Joy_Up(false);
            return true;
        }),
        new("Jump_AI", static (b, _) =>
        {
            b.GetCmdPart().On_Jump(1);
            return true;
        }),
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
            b.charData.AFC_Pos = zone.getSecurityZonesPoint(at, SafeWithin, SafeSpread);
            return true;
        }),
        new("Strike", static (b, _) =>
        {
            // Pressed and let go by turns: each press is a blow.
            b.CameraFocusChangeType(StrikeTurn, GameEnum.CameraFocusType.PlayTargetUpChest, false);
            b.GetCmdPart().On_Attack(b.charData.Btn_Fire ? 0 : 1, 0);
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
            b.charData.AFC_Pos = zone.getSecurityZonesPoint(at, SafeWithin, zone.InnerRadius * 0.6f);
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
        new("KAZhuAction_AI", static (b, _) =>
        {
            int side = RandomSeed.inst.GetRandomBranch(GameEnum.RandomType.AI), turn = RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, 90);
            V3 way = SimMath.Euler(0, side * turn, 0) * -b.trans.Forward;
            // On a ledge beside all ways only a leap to the nearest of them helps.
            V3 at = b.trans.Position;
            if (!NavMesh.Nearest(at, Beside, out V3 near) && NavMesh.Nearest(at - new V3(0, 1, 0), Leap, out V3 on))
            {
                way = on - at;
                b.GetCmdPart().On_Jump(1);
            }
            b.GetCmdPart().On_Joy_Move(SimMath.Normalize(way with { Y = 0 }), false, false, 360, false);
            return true;
        }),

        new("WaitBaseActionFinish_AI", static (b, id) => b.charData.currentBaseAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitUpActionFinish_AI", static (b, id) => b.charData.currentUpLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitAddActionFinish_AI", static (b, id) => b.charData.currentAddLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
    ];

    static string Label(float id) => ActionManager.instance.getActionLabelById((int)id);
}
