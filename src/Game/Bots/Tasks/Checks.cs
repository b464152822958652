using BattleRoyalePhase = LastCamp.Game.Battle.BattleManager.BattleRoyalePhase;

namespace LastCamp.Game.Bots;

/// <summary>The tasks that look at one fact or take one step, a line each.</summary>
static partial class Checks
{
    /// <summary>Who comes back from the sky falls deeper than any cliff.</summary>
    const float Brink = 25;

    internal static IEnumerable<Check> All => [.. Targets, .. Weapons, .. Supplies, .. States, .. Steps, .. Team, .. RoyaleSteps];

    static Check[] Targets =>
    [
        new("HasFocusTargetChk_AI", static (b, _) => b.FocusTarget is not null),
        new("TargetNoDeadChk_AI", static (b, _) => b.FocusTarget is not null),
        new("TargetCanAttackChk_AI", static (b, _) => b.FocusTarget is { charData.beGod: false }),
        new("FocusTargetDicChk_AI", static (b, most) => b.FocusTarget?.getDic(b.trans.Position, 0, true, true) <= most) { Setting = "Dic", Usual = 40 },
        new("FocusTargetToCloseChk_AI", static (b, close) => b.FocusTarget is { } t && b.getDic(t.trans.Position, t.charData.Radius, true, true) < close)
            { Setting = "CloseDic", Usual = 2 },
        // Nobody runs with a blade at a gun, unless its bearer has hurt him from a few steps away.
        new("FocusTargetToStrikeChk", static (b, close) => b.FocusTarget is Player t
            && (!t.weaponSystem.hasGun() || (b.charData.HurtDic.ContainsKey(t.charData.PvpId) && b.getDic(t.trans.Position, t.charData.Radius, true, true) < close)))
            { Setting = "CloseDic", Usual = 4 },
    ];

    static Check[] States =>
    [
        new("AIStateChk_AI", static (b, state) => (int)b.charData.aIState == (int)state)
        {
            Setting = "switchState", Kind = typeof(GameEnum.AIState), Otherwise = static (_, state) => (int)state == (int)GameEnum.AIState.WaitForReborn,
        },
        new("CharStateChk_AI", static (b, state) => b.GetCurStateID() == (int)state)
            { Setting = "charState", Kind = typeof(int), Usual = GameEnum.CharState.Char_Idle, YesSetting = "SuccessReturn", NoSetting = "FailReturn" },
        new("ServerDeadChk_AI", static (b, state) => (int)b.charData.serverDead == (int)state)
            { Setting = "state", Kind = typeof(GameEnum.CharDeadState), No = TaskResult.Running },
        new("SwimsChk", static (b, _) => b.charData.Swims),
        new("SharedBoolChk_AI", static (_, on) => on != 0) { Setting = "sharedBool", Kind = typeof(Shared), NoSetting = "failureReturn", Otherwise = static (_, on) => on != 0 },
        new("BatRoyaleJumpingChk_AI", static (_, _) => JumpTime) { Otherwise = static (_, _) => JumpTime },
        new("BattleRoyalePhaseStateChk_AI", static (b, phase) => IsPhase(b, phase))
        {
            Setting = "curState", Kind = typeof(BattleRoyalePhase), Usual = (int)BattleRoyalePhase.AirshipParachutable, Otherwise = IsPhase,
        },
        new("OnGroundChk_AI", static (b, _) => b.GetCurStateID() == GameEnum.CharState.Char_AirShip ? null
            : b.charData.currentBaseAction is not (GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow)
                && (b.IsGrounded(false) || StandsOnEdge(b))) { No = TaskResult.Running },
        new("InPoisonCircleDamageChk_AI", static (b, _) => PoisonCircleManager.Instance?.InCircle(b.trans.Position) == false)
            { YesSetting = "successReturn", NoSetting = "failureReturn" },
        new("RandomChk_AI", static (_, random) => Draw() <= random) { Setting = "random", Usual = 0.35f },
        new("Chance", static (_, probability) => Draw() < probability) { Setting = "probability", Kind = typeof(Shared), Usual = 0.5f },
    ];

    /// <summary>Whoever hangs on a brink by his feet's rim neither falls nor has ground below him.</summary>
    static bool StandsOnEdge(Player b) =>
        Phase == BattleRoyalePhase.Battle && b.charData.currentBaseAction == GameEnum.ActionLabel.Stand
        && Physics.Ray(b.trans.Position + new V3(0, 1, 0), new V3(0, -1, 0), out _, Brink, LayerHelper.GetGroundLayerMask());

    static BattleRoyalePhase Phase => BattleManager.Instance?.battleRoyalePhase ?? BattleRoyalePhase.None;
    static bool JumpTime => Phase is BattleRoyalePhase.AirshipFlyIn or BattleRoyalePhase.AirshipParachutable or BattleRoyalePhase.Battle;

    /// <summary>Whoever was brought back jumps during the battle, too.</summary>
    static bool IsPhase(Player? bot, float phase) =>
        (int)Phase == (int)phase || (Phase == BattleRoyalePhase.Battle && bot?.Info is { DiedTimes: > 0 });

    static float Draw() => RandomSeed.inst.GetRandom(GameEnum.RandomType.AI);
}
