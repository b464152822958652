namespace LastCamp.Game.Buffs;

/// <summary>Lets the holder get up without help when it is down, once every two minutes.</summary>
sealed class BuffNearDeadHelpMySelf : BuffBehaviour, IBattleListener
{
    const int WaitSeconds = 120;

    /// <summary>The frame from which the holder can help itself again.</summary>
    int ReadyAt => buff.intValue + WaitSeconds * GameSettings.Instance.FixFrameRate;

    public override void onExecute()
    {
        if (Holder is null)
            return;
        Data.canHelpMySelf = buff.intValue == 0;
        Data.RescueMySelfTime = Grown(Value1[0], At(Value2, 0)) / 1000f;
        Listen(BattleEars.To.SelfRescue);
    }

    public override void onUpdate()
    {
        if (buff.intValue > 0 && ReadyAt <= Now)
            buff.intValue = 0;
        Data.canHelpMySelf = buff.intValue == 0;
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (reSetLiftTimeClear)
            return;
        base.onClearBuff(false);
        if (Holder is { charData: { } data })
            data.canHelpMySelf = false;
    }

    public void OnSelfRescued()
    {
        if (Holder is null)
            return;
        Data.canHelpMySelf = false;
        buff.intValue = Math.Max(1, Now);
    }
}
