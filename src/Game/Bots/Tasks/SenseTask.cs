namespace LastCamp.Game.Bots;

/// <summary>Notices enemies. The one it settles on becomes the bot's target, which is all that a bot remembers of anybody.</summary>
public abstract class SenseTask : BotTask
{
    protected readonly struct Enemies(Player bot)
    {
        readonly List<Player> all = ObjManager.Instance.GetCharOnList();

        public int Count => all.Count;

        /// <summary>The player of a place in the list, if it is a living enemy. The dead still count as fighting for a while.</summary>
        public Player? this[int i] => all[i] is var other && other.charData.camp != bot.charData.camp && other != bot && other.charData.serverDead == GameEnum.CharDeadState.Live && !other.IsDeadState() ? other : null;
    }

    protected List<Player> emenyforwardList { get; private set; } = null!;

    protected override void OnTaskAwake() => emenyforwardList ??= [];

    protected override void OnTaskReset() { }

    /// <summary>Whether an enemy stands in the cone of the bot's view, with nothing in between but the bot's own people.</summary>
    internal static bool Sees(Player bot, Player enemy, float range, float angle)
    {
        Node eye = bot.cameraCtrl.Node;
        V3 at = eye.Position, chest = enemy.RuleBone(HumanBone.UpperChest);
        return MyMath.withinSight(chest, at, eye.Forward, range, angle) > 0
            && ReferenceEquals(DamageHelper.RayGetCharacter_HitPoint(at, chest - at, range, bot, bot.charData.camp), enemy);
    }

    /// <summary>How far a bot looks with the gun it has; null for a gun that no table knows.</summary>
    internal static float? GunRange(Gun? gun)
    {
        const float Usual = 40;
        return gun is null ? Usual : ExcelData.GunWp.Find(gun.getItemId())?.AIWeaponRange;
    }

    /// <summary>An enemy bot that the bot leaves alone while it has somebody else to fight.</summary>
    protected static bool Spares(Player bot, Player enemy) =>
        enemy.charData.Is_AI && bot.FocusTarget is { } target && target.charData.camp != enemy.charData.camp;

    /// <summary>From skin to skin; the first of equals wins.</summary>
    protected Player? Nearest(Player bot)
    {
        Player? best = null;
        float nearest = 999;
        foreach (Player enemy in emenyforwardList)
        {
            float distance = bot.getDic(enemy.trans.Position, enemy.charData.Radius, true, true);
            if (distance >= nearest)
                continue;
            best = enemy;
            nearest = distance;
        }
        return best;
    }

    /// <summary>Takes the only one noticed, or the nearest.</summary>
    protected TaskResult Settle(Player bot)
    {
        if (emenyforwardList.Count == 0)
            return TaskResult.Failure;
        bot.FocusTarget = emenyforwardList.Count == 1 ? emenyforwardList[0] : Nearest(bot);
        return TaskResult.Success;
    }
}
