namespace LastCamp.Game.Bots;

/// <summary>Sees the nearest enemy ahead whom the gun reaches.</summary>
public sealed class CanSeeWpDicNearTargetChk_AI : SenseTask
{
    const float RoyaleSight = 1.5f;

    public float FovAngle = 45; // half of the cone
    public int Radius = 40;
    public bool noFindAI;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || !bot.weaponSystem || !bot.weaponSystem.hasGun() || bot.weaponSystem.getBlockedAim())
            return TaskResult.Failure;
        Gun? gun = bot.weaponSystem.getGun();
        if (GunRange(gun) is not { } range)
        {
            DebugLog.LogError("CanSeeWpDicNearTargetChk_AI ExcelData no ID GunWp gun.getItemId()", gun!.getItemId());
            return TaskResult.Failure;
        }
        bool farther = gun is not null && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
        Radius = (int)MathF.Ceiling(farther ? range * RoyaleSight : range);

        emenyforwardList.Clear();
        var enemies = new Enemies(bot);
        for (int i = 0; i < enemies.Count; i++)
        {
            if (enemies[i] is { } enemy && !(noFindAI && Spares(bot, enemy)) && Sees(bot, enemy, Radius, FovAngle))
                emenyforwardList.Add(enemy);
        }
        if (emenyforwardList.Count == 0)
            return TaskResult.Failure;
        bot.FocusTarget = Nearest(bot) ?? bot.FocusTarget;
        return TaskResult.Success;
    }
}
