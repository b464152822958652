namespace LastCamp.Game.Bots;

/// <summary>
/// Fights with the blade, an arm's length from the enemy: whoever runs on into him hits nothing. It ends when he lies or has got away, and is in
/// vain while he stands higher, or behind a wall.
/// </summary>
public sealed class Brawl : BotTask
{
    const int BladePos = 3;
    const float TurnSpeed = 8, Away = 7, Far = 1.7f, Close = 0.9f, High = 1.2f;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.FocusTarget is not { } enemy)
            return TaskResult.Failure;
        V3 way = enemy.trans.Position - bot.trans.Position;
        float up = way.Y;
        way.Y = 0;
        float far = SimMath.Length(way);
        if (far > Away || enemy.charData.serverDead != GameEnum.CharDeadState.Live)
            return TaskResult.Success;
        if (up > High || Physics.Line(bot.RuleBone(HumanBone.UpperChest), enemy.RuleBone(HumanBone.UpperChest), out _, LayerHelper.GetGroundLayerMask()))
            return TaskResult.Failure;
        // Whoever stands above him jumps down to him.
        if (far > Far || up < -High)
            Go(bot, way);
        else if (far < Close)
            Go(bot, far > 0.1f ? -way : -bot.trans.Forward);
        else
            bot.GetCmdPart().On_Joy_Up(false);
        bot.CameraFocusChangeType(TurnSpeed, GameEnum.CameraFocusType.PlayTargetUpChest, false);
        if (bot.weaponSystem.UseActivePos != BladePos)
        {
            bot.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, BladePos, 0);
            return TaskResult.Running;
        }
        // Pressed and let go by turns: each press is a blow.
        bot.GetCmdPart().On_Attack(bot.charData.Btn_Fire ? 0 : 1, 0);
        return TaskResult.Running;
    }

    protected override void OnTaskEnd()
    {
        if (Bot is not { } bot)
            return;
        bot.GetCmdPart().On_Joy_Up(false);
        bot.GetCmdPart().On_Attack(0, 0);
    }

    protected override void OnTaskReset() { }

    static void Go(Player bot, V3 way) => bot.GetCmdPart().On_Joy_Move(SimMath.Normalize(way with { Y = 0 }), false, false, 360, false);
}
