namespace LastCamp.Game.Bots;

/// <summary>Sees the nearest enemy ahead whom the gun reaches, and feels whoever stands beside or behind the bot.</summary>
public sealed class CanSeeWpDicNearTargetChk_AI : SenseTask
{
    const float RoyaleSight = 1.5f;

    public float FovAngle = 45; // half of the cone
    public int Radius = 40;
    public bool noFindAI;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || !bot.weaponSystem || !bot.weaponSystem.hasGun() || Checks.IsOutOfRounds(bot))
            return TaskResult.Failure;
        Gun? gun = bot.weaponSystem.getGun();
        if (GunRange(gun, nameof(CanSeeWpDicNearTargetChk_AI)) is not { } range)
            return TaskResult.Failure;
        // The mates of people first come as near as their gun needs.
        bool farther = gun is not null && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale && !Checks.IsMateOfPeople(bot);
        Radius = (int)MathF.Ceiling(farther ? range * RoyaleSight : range);
        return Choose(bot);
    }

    protected override bool Notices(Player bot, Player enemy) =>
        !(noFindAI && Spares(bot, enemy))
        && (Sees(bot, enemy, Radius, bot.weaponSystem.getBlockedAim() ? 0 : FovAngle) || Feels(bot, enemy, Checks.IsCalledOut(bot, enemy) ? Radius : 0));
}
