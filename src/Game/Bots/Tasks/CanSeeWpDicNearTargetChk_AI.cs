namespace LastCamp.Game.Bots;

/// <summary>Sees the nearest enemy ahead whom the gun reaches.</summary>
public sealed class CanSeeWpDicNearTargetChk_AI : SenseTask
{
    const float RoyaleSight = 1.5f;

    public float FovAngle = 45; // half of the cone
    public int Radius = 40;
    public bool noFindAI;

    /// <summary>So near an enemy is noticed wherever the bot looks, be it at a wall.</summary>
    public Shared AtHand;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || !bot.weaponSystem || !bot.weaponSystem.hasGun() || (Get(AtHand) == 0 && bot.weaponSystem.getBlockedAim()))
            return TaskResult.Failure;
        Gun? gun = bot.weaponSystem.getGun();
        if (GunRange(gun, nameof(CanSeeWpDicNearTargetChk_AI)) is not { } range)
            return TaskResult.Failure;
        bool farther = gun is not null && GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
        Radius = (int)MathF.Ceiling(farther ? range * RoyaleSight : range);
        return Choose(bot);
    }

    protected override bool Notices(Player bot, Player enemy) =>
        !(noFindAI && Spares(bot, enemy)) && (Sees(bot, enemy, Radius, bot.weaponSystem.getBlockedAim() ? 0 : FovAngle) || Feels(bot, enemy));

    /// <summary>From body to body: whoever stands at a wall looks over his own shoulder from behind it.</summary>
    bool Feels(Player bot, Player enemy)
    {
        V3 own = bot.RuleBone(HumanBone.UpperChest), way = enemy.RuleBone(HumanBone.UpperChest) - own;
        return SimMath.Length(way) < Get(AtHand) && ReferenceEquals(DamageHelper.RayGetCharacter_HitPoint(own, way, Get(AtHand), bot, bot.charData.camp), enemy);
    }
}
