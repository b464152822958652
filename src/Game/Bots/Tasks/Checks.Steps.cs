namespace LastCamp.Game.Bots;

static partial class Checks
{
    const float SafeWithin = 7, SafeSpread = 4;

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
            b.charData.targetPos = default;
            b.charData.targetPosList.Clear();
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
        new("KAZhuAction_AI", static (b, _) =>
        {
            int id = b.charData.PvpId, side = RandomSeed.inst.GetRandomBranch(id), turn = RandomSeed.inst.RandomIntMax(id, 0, 90);
            V3 way = SimMath.Euler(0, side * turn, 0) * -b.trans.Forward;
            b.charData.targetPos = default;
            b.charData.targetPosList.Clear();
            b.GetCmdPart().On_Joy_Move(SimMath.Normalize(way with { Y = 0 }), false, false, 360, false);
            return true;
        }),

        new("WaitBaseActionFinish_AI", static (b, id) => b.charData.currentBaseAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitUpActionFinish_AI", static (b, id) => b.charData.currentUpLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitAddActionFinish_AI", static (b, id) => b.charData.currentAddLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
    ];

    static string Label(float id) => ActionManager.instance.getActionLabelById((int)id);
}
