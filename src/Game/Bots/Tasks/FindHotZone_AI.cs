namespace LastCamp.Game.Bots;

/// <summary>Chooses where to land while the bot hangs in the air, turns there and steers.</summary>
public sealed class FindHotZone_AI : BotTask
{
    const float LookSpeed = 3, Aimed = 5;
    const float SafeWithin = 6, SafeSpread = 20;

    V3 zone;

    protected override void OnTaskStart()
    {
        int count = 0;
        foreach (ExcelData.AIJumpZoneItem row in ExcelData.AIJumpZone.Values)
            count += row.SceneID == BattleData.Instance.SceneID ? 1 : 0;
        if (count == 0 || Bot is not { } bot)
            return;
        int drawn = RandomSeed.inst.Random(GameEnum.RandomType.AI, count);
        foreach (ExcelData.AIJumpZoneItem row in ExcelData.AIJumpZone.Values)
        {
            if (row.SceneID == BattleData.Instance.SceneID && drawn-- == 0)
                zone = new V3(row.SignId[0], row.SignId[1], row.SignId[2]);
        }
        V3 goal = zone;
        if (PoisonCircleManager.Instance is { FirstCircle: { } circle } zones && zones.InCircle(zone))
            goal = circle.getSecurityZonesPoint(zone, SafeWithin, SafeSpread);
        bot.charData.AFC_Pos = goal == default ? zone : goal;
        bot.CameraFocusChangeType(LookSpeed, GameEnum.CameraFocusType.TargetPoint, false);
    }

    protected override TaskResult OnTaskUpdate()
    {
        if (!CanAct(out Player? bot))
            return TaskResult.Failure;
        if (zone == default)
            return TaskResult.Success;
        V3 goal = bot.charData.AFC_Pos;
        Node eye = bot.cameraCtrl.Node;
        if (SimMath.Angle(eye.Forward, goal - eye.Position) > Aimed)
            return TaskResult.Running;
        bot.GetCmdPart().On_Joy_Move(SimMath.Normalize(goal - bot.trans.Position), true, false, 360, false);
        return TaskResult.Success;
    }

    protected override void OnTaskReset() { }
}
