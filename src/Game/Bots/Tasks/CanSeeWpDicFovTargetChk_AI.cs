namespace LastCamp.Game.Bots;

/// <summary>Changes from one enemy to another who is nearer to the crosshair.</summary>
public sealed class CanSeeWpDicFovTargetChk_AI : SenseTask
{
    public float FovAngle = 45; // half of the cone
    public int Radius = 40;
    public bool noFindAI;

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot) || bot.FocusTarget is not { } target || bot.weaponSystem.getBlockedAim())
            return TaskResult.Failure;
        if (GunRange(bot.weaponSystem.getGun(), nameof(CanSeeWpDicFovTargetChk_AI)) is not { } range)
            return TaskResult.Failure;
        Radius = (int)range;
        LookForEnemies(bot);
        if (emenyforwardList.Count == 0)
            return TaskResult.Failure;

        Node eye = bot.cameraCtrl.Node;
        float least = Aside(target, eye);
        foreach (Player enemy in emenyforwardList)
        {
            float aside = Aside(enemy, eye);
            if (aside >= FovAngle || aside >= least)
                continue;
            least = aside;
            bot.FocusTarget = enemy;
        }
        if (DebugLog.isOpenLog)
            DebugLog.Log("A bot turns to somebody nearer:", bot.FocusTarget?.trans.Position, bot.FocusTarget?.charData.PvpId);
        return TaskResult.Success;
    }

    protected override bool Notices(Player bot, Player enemy)
    {
        if ((noFindAI && enemy.charData.Is_AI) || !Sees(bot, enemy, Radius, FovAngle))
            return false;
        if (DebugLog.isOpenLog)
            DebugLog.Log("A bot sees somebody:", enemy.trans.Position, enemy.charData.PvpId);
        return true;
    }

    static float Aside(Character enemy, Node eye) => MyMath.targetInSight(enemy.RuleBone(HumanBone.Chest), eye.Position, eye.Forward);
}
