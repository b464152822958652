namespace LastCamp.Game.Bots;

/// <summary>Throws a grenade to where the enemy has gone out of sight.</summary>
public sealed class ThrowGrenade : BotTask
{
    const float Gravity = MotionPart.gravity, Shoulder = 1.4f, TurnSpeed = 8, Patience = 4;

    /// <summary>From its first touch on, a grenade jumps and rolls so many metres before it bursts, and a share of its flight.</summary>
    const float Roll = 5.9f, RollShare = 0.13f;

    /// <summary>Degrees that the aim may be off.</summary>
    const float Steady = 2.5f;

    /// <summary>How much room its flight needs, the seconds of it that are looked at together, and the upward part of a normal from which on it rolls on.</summary>
    const float Room = 0.3f, Stretch = 0.1f, Floor = 0.7f;

    /// <summary>Nearer to where it falls, the thrower or a mate would be hurt.</summary>
    public float Nearest = 12;

    public float Farthest = 38;

    V3 goal;
    float left;
    bool isThrown;

    /// <summary>It flies high, over the wall that would send it back, and bursts above the goal.</summary>
    bool isSteep;

    protected override void OnTaskStart()
    {
        left = 0;
        isThrown = isSteep = false;
        if (!CanAct(out Player? bot) || bot.FocusTarget is not { } enemy || enemy.IsDeadState() || Frag(bot) is not { } frag)
            return;
        goal = enemy.trans.Position;
        if (SimMath.Distance(goal, bot.trans.Position) > Farthest || EndangersOwn(bot, goal))
            return;
        if (EndangersOwn(bot, FirstTouch(bot, frag)))
        {
            isSteep = true;
            if (EndangersOwn(bot, FirstTouch(bot, frag)))
                return;
        }
        left = Patience;
        bot.GetCmdPart().On_Joy_Up(false);
        if (bot.weaponSystem.ActiveGrenade is null)
            bot.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, frag.getItemPvpId(), frag.getItemId());
    }

    protected override TaskResult OnTaskUpdate()
    {
        left -= Step;
        if (left <= 0 || !CanAct(out Player? bot))
            return TaskResult.Failure;
        if (isThrown)
            return bot.charData.currentUpLayerAction == GameEnum.ActionLabel.UseGrenade ? TaskResult.Running : TaskResult.Success;
        if (EndangersOwn(bot, goal))
            return TaskResult.Failure;
        if (bot.weaponSystem.ActiveGrenade is not { } grenade)
            return TaskResult.Running;
        V3 eye = bot.cameraCtrl.Node.Position, aim = Aim(bot, grenade);
        bot.charData.AFC_Pos = eye + aim * 100;
        bot.CameraFocusChangeType(TurnSpeed, GameEnum.CameraFocusType.TargetPoint, false);
        if (!bot.charData.Btn_Fire)
        {
            bot.GetCmdPart().On_Attack(1, 0);
        }
        else if (SimMath.Angle(bot.cameraCtrl.Node.Forward, aim) < Steady)
        {
            // Meanwhile a mate may have run before it.
            if (EndangersOwn(bot, FirstTouch(bot, grenade)))
                return TaskResult.Failure;
            bot.GetCmdPart().On_Attack(0, 0);
            isThrown = true;
        }
        return TaskResult.Running;
    }

    // The next grenade comes into the hand by itself; the bot wants its gun.
    protected override void OnTaskEnd()
    {
        if (Bot is not { } bot)
            return;
        if (bot.charData.Btn_Fire)
            bot.GetCmdPart().On_Attack(0, 0);
        if (bot.weaponSystem.ActiveGrenade is not null)
            bot.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, bot.weaponSystem.getGunPos(), 0);
        bot.CameraFocusChangeType(TurnSpeed, GameEnum.CameraFocusType.Null, false);
    }

    protected override void OnTaskReset() { }

    bool EndangersOwn(Player bot, V3 burst)
    {
        foreach (Player one in ObjManager.Instance.GetCharOnList())
        {
            if (one.charData.camp == bot.charData.camp && !one.IsDeadState() && SimMath.Distance(one.trans.Position, burst) < Nearest)
                return true;
        }
        return false;
    }

    /// <summary>Where the grenade falls down before a wall, a window frame or somebody's back; the goal if nothing is in its way.</summary>
    V3 FirstTouch(Player bot, Grenade grenade)
    {
        V3 at = bot.trans.Position + new V3(0, Shoulder, 0), way = (goal - at) with { Y = 0 };
        float rise = Rise(bot, grenade);
        V3 velocity = (SimMath.Normalize(way) * SimMath.Cos(rise) + new V3(0, SimMath.Sin(rise), 0)) * grenade.GetThrowingSpeed();
        for (float left = SimMath.Length(way) - Roll; left > 0; left -= SimMath.Length(velocity with { Y = 0 }) * Stretch)
        {
            V3 next = velocity * Stretch - new V3(0, Gravity * Stretch * Stretch / 2, 0);
            if (PhysicsHelper.SphereCast(new Ray(at, next), Room, out Hit hit, SimMath.Length(next), LayerHelper.GetGrenadeLayerMask())
                && hit.Normal.Y < Floor && ObjManager.Instance.GetCharacterByBody(hit.Collider.Node) != bot)
                return hit.Point with { Y = MathF.Min(hit.Point.Y, bot.trans.Position.Y) };
            at += next;
            velocity.Y -= Gravity * Stretch;
        }
        return goal;
    }

    static Grenade? Frag(Player bot)
    {
        foreach (Item? item in bot.GetBagPart().itemBag)
        {
            if (item is Grenade { isRecycleState: false, grenadeData.Damage: > 0 } frag)
                return frag;
        }
        return null;
    }

    /// <summary>Where to look so that the grenade flies as it should; it leaves the hand a little higher.</summary>
    V3 Aim(Player bot, Grenade grenade)
    {
        float rise = Rise(bot, grenade) - grenade.GetRotateAngle() * (MathF.PI / 180);
        return SimMath.Normalize((goal - bot.trans.Position) with { Y = 0 }) * SimMath.Cos(rise) + new V3(0, SimMath.Sin(rise), 0);
    }

    /// <summary>How steeply it has to fly so that its arc ends at the goal; out of reach, as far as it goes.</summary>
    float Rise(Player bot, Grenade grenade)
    {
        V3 way = goal - (bot.trans.Position + new V3(0, Shoulder, 0));
        float far = MathF.Max(1, (SimMath.Length(way with { Y = 0 }) - (isSteep ? 0 : Roll)) / (1 + RollShare)), pace = grenade.GetThrowingSpeed(), square = pace * pace;
        float root = MathF.Sqrt(MathF.Max(0, square * square - Gravity * (Gravity * far * far + 2 * way.Y * square)));
        return SimMath.Atan2(isSteep ? square + root : square - root, Gravity * far);
    }
}
