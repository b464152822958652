namespace LastCamp.Game.Bots;

/// <summary>Whether a gun of the bot runs short of ammunition, and which.</summary>
public sealed class NeedFinBulletChk_AI : BotTask
{
    public int maxLightBullet = 30, maxHeavyBullet = 30, maxSRBullet = 5, maxShotGunBullet = 5;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        bot.charData.AIfindItemID = 0;
        for (int slot = 1; slot <= 2; slot++)
        {
            if (bot.weaponSystem.getGunByPos(slot)?.gunD.Gundata is not { } row)
                continue;
            int reserve = bot.GetBagPart().GetBagMagazineByPos(slot);
            if (reserve < 0 || reserve > getBulletMaxCount(row.BulletID))
                continue;
            bot.charData.AIfindItemID = row.BulletID;
            return TaskResult.Success;
        }
        return TaskResult.Failure;
    }

    protected override void OnTaskReset() { }

    int getBulletMaxCount(int bulletID) => bulletID switch
    {
        300400002 => maxHeavyBullet,
        300400003 => maxSRBullet,
        300400004 => maxShotGunBullet,
        _ => maxLightBullet,
    };
}
