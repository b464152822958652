namespace LastCamp.Game.Bots;

static partial class Checks
{
    const float Beside = 0.7f, Stride = 3, Deepest = 25;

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
        new("KAZhuAction_AI", static (b, _) =>
        {
            b.GetCmdPart().On_Joy_Move(WayOut(b), false, false, 360, false);
            return true;
        }),

        new("WaitBaseActionFinish_AI", static (b, id) => b.charData.currentBaseAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitUpActionFinish_AI", static (b, id) => b.charData.currentUpLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
        new("WaitAddActionFinish_AI", static (b, id) => b.charData.currentAddLayerAction != Label(id)) { Setting = "baseActionId", Kind = typeof(GameEnum.BaseActionId), Usual = (int)GameEnum.BaseActionId.UseItem, No = TaskResult.Running },
    ];

    /// <summary>Somewhere behind a bot that got nowhere: where one can walk, not into a river or off a quay.</summary>
    static V3 WayOut(Player b)
    {
        const int Directions = 8;
        int side = RandomSeed.inst.GetRandomBranch(GameEnum.RandomType.AI), turn = RandomSeed.inst.RandomIntMax(GameEnum.RandomType.AI, 0, 90);
        V3 at = b.trans.Position, back = SimMath.Euler(0, side * turn, 0) * -b.trans.Forward;
        // From a ledge, a rock or a roof one has to step down, best to where one can walk on, else into the water.
        bool isOff = !NavMesh.Nearest(at, Beside, out _);
        if (isOff || side > 0)
        {
            V3 deep = default;
            for (int i = 0; i < Directions; i++)
            {
                V3 way = SimMath.Euler(0, i * 360f / Directions, 0) * back;
                if (Below(at, way) is not { } ground || (!isOff && ground.Y > at.Y - 1))
                    continue;
                if (NavMesh.Nearest(ground, 2 * Beside, out _))
                    return way;
                if (isOff && ground.Y < at.Y - Stride)
                    deep = way;
            }
            if (deep != default)
                return deep;
            if (isOff)
                b.GetCmdPart().On_Jump(1);
        }
        for (int i = 0; i < Directions; i++)
        {
            V3 way = SimMath.Euler(0, i * 360f / Directions, 0) * back;
            if (NavMesh.Nearest(at + way * Stride, Beside, out _))
                return way;
        }
        return back;
    }

    /// <summary>Where one lands who steps off in a direction; nowhere with something in the way.</summary>
    static V3? Below(V3 from, V3 way)
    {
        int ground = LayerHelper.GetGroundLayerMask();
        V3 start = from + new V3(0, 1, 0), over = start + way * Stride;
        return !Physics.Line(start, over, out _, ground) && Physics.Ray(over, new V3(0, -1, 0), out Hit end, Deepest, ground) ? end.Point : null;
    }

    static string Label(float id) => ActionManager.instance.getActionLabelById((int)id);
}
