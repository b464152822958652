namespace LastCamp.Game.Bots;

/// <summary>Notices enemies. The one it settles on becomes the bot's target, which is all that a bot remembers of anybody.</summary>
public abstract class SenseTask : BotTask
{
    /// <summary>Metres. Whoever is about to kneel beside a mate looks round first.</summary>
    const float AtHand = 5, Around = 12;

    // Seconds and metres
    const float Welcome = 30, Respect = 8;

    protected List<Player> emenyforwardList { get; private set; } = null!;

    protected override void OnTaskAwake() => emenyforwardList ??= [];

    protected override void OnTaskReset() { }

    protected override TaskResult OnTaskUpdate() => CanAct(out Player? bot) ? Choose(bot) : TaskResult.Failure;

    /// <summary>Whether the bot becomes aware of this enemy.</summary>
    protected abstract bool Notices(Player bot, Player enemy);

    /// <summary>Lists the living enemies whom the bot notices.</summary>
    protected void LookForEnemies(Player bot)
    {
        emenyforwardList.Clear();
        List<Player> all = ObjManager.Instance.GetCharOnList();
        for (int i = 0; i < all.Count; i++)
        {
            Player other = all[i];
            // The dead still count as fighting for a while.
            if (other != bot && other.charData.camp != bot.charData.camp && Checks.IsUp(other) && !IsLeftInPeace(bot, other)
                && Notices(bot, other))
                emenyforwardList.Add(other);
        }
    }

    /// <summary>
    /// Until the first ring is announced, bots leave whoever has only just landed in peace, unless he fights them or comes too near, and on the
    /// lower levels also whoever has no gun yet. People mostly land some seconds after the squads that chose the same place, and would be cut
    /// down before they have looked round.
    /// </summary>
    static bool IsLeftInPeace(Player bot, Player enemy) =>
        KeepsPeace(bot, enemy) && SimMath.Distance(enemy.trans.Position, bot.trans.Position) > Respect && (IsWelcome(enemy) || IsSparedUnarmed(bot, enemy));

    /// <summary>Whether the bot would only stand about with this enemy, who looks for a gun.</summary>
    internal static bool HasNothingToDoWith(Player bot, Player enemy) => KeepsPeace(bot, enemy) && IsSparedUnarmed(bot, enemy);

    static bool KeepsPeace(Player bot, Player enemy) =>
        GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale && PoisonCircleManager.CircleStatus == PoisonCircleStatus.None
        && !bot.charData.HurtDic.ContainsKey(enemy.charData.PvpId) && !Checks.IsCalledOut(bot, enemy);

    static bool IsSparedUnarmed(Player bot, Player enemy) => !enemy.weaponSystem.hasGun() && (SparesUnarmed(bot) || SparesUnarmed(enemy));

    /// <summary>Whether an enemy has landed a moment ago and doesn't fight. A dive counts as a fight that is over.</summary>
    static bool IsWelcome(Player enemy) =>
        !enemy.charData.isInBattle && ObjManager.Instance.GetTimeDiff(enemy.charData.inBattleStateFrame) < Welcome;

    /// <summary>The mates of people are of another level than their rivals; peace holds for both sides.</summary>
    static bool SparesUnarmed(Player bot) => bot.charData.Is_AI && ExcelData.AILevel.Find(bot.charData.AI_Level) is { Atk_SparesUnarmed: true };

    /// <summary>Whether an enemy stands in the cone of the bot's view, with nothing in between but the bot's own people.</summary>
    internal static bool Sees(Player bot, Player enemy, float range, float angle)
    {
        Node eye = bot.cameraCtrl.Node;
        V3 at = eye.Position, chest = enemy.RuleBone(HumanBone.UpperChest);
        return MyMath.withinSight(chest, at, eye.Forward, range, angle) > 0
            && ReferenceEquals(DamageHelper.RayGetCharacter_HitPoint(at, chest - at, range, bot, bot.charData.camp), enemy);
    }

    /// <summary>From body to body and wherever the bot looks: whoever stands at a wall looks over his own shoulder from behind it.</summary>
    /// <param name="reach">How far, when that is farther than beside him.</param>
    protected static bool Feels(Player bot, Player enemy, float reach = 0)
    {
        reach = MathF.Max(reach, bot.RescuePvpId != 0 && bot.charData.currentBaseAction != GameEnum.ActionLabel.Rescue ? Around : AtHand);
        V3 own = bot.RuleBone(HumanBone.UpperChest), way = enemy.RuleBone(HumanBone.UpperChest) - own;
        return SimMath.Length(way) < reach && ReferenceEquals(DamageHelper.RayGetCharacter_HitPoint(own, way, reach, bot, bot.charData.camp), enemy);
    }

    /// <summary>How far a bot looks with the gun it has; null for a gun that no table knows, which is reported in the name of a task.</summary>
    internal static float? GunRange(Gun? gun, string task)
    {
        const float Usual = 40;
        if (gun is null)
            return Usual;
        ExcelData.GunWpItem? row = ExcelData.GunWp.Find(gun.getItemId());
        if (row is null)
            DebugLog.LogError(task + " ExcelData no ID GunWp gun.getItemId()", gun.getItemId());
        return row?.AIWeaponRange;
    }

    /// <summary>An enemy bot that the bot leaves alone while it has somebody else to fight.</summary>
    protected static bool Spares(Player bot, Player enemy) =>
        enemy.charData.Is_AI && bot.FocusTarget is { } target && target.charData.camp != enemy.charData.camp;

    /// <summary>Takes the nearest whom the bot notices.</summary>
    protected TaskResult Choose(Player bot)
    {
        LookForEnemies(bot);
        if (emenyforwardList.Count == 0)
            return TaskResult.Failure;
        bot.FocusTarget = emenyforwardList.Count == 1 ? emenyforwardList[0] : Nearest(bot);
        return TaskResult.Success;
    }

    /// <summary>From skin to skin; whoever has hurt the bot counts as half as far away. The first of equals wins.</summary>
    Player? Nearest(Player bot)
    {
        Player? best = null;
        float nearest = 999;
        foreach (Player enemy in emenyforwardList)
        {
            float distance = bot.getDic(enemy.trans.Position, enemy.charData.Radius, true, true);
            if (bot.charData.HurtDic.ContainsKey(enemy.charData.PvpId))
                distance /= 2;
            if (distance >= nearest)
                continue;
            best = enemy;
            nearest = distance;
        }
        return best;
    }
}
