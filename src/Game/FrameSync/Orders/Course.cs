namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    /// <param name="CurrentGameSeedIndex">Where the streams of random numbers begin.</param>
    public void addBattleBeginCmd(int GameSeed, int CurrentGameSeedIndex) => Give(SynCmdType.BattleBegin, GameSeed, CurrentGameSeedIndex);

    public void AddBattleReadyCmd() => Give(SynCmdType.BattleReady);
    public void AddBattleStartCmd() => Give(SynCmdType.BattleStart);
    public void AddBattleStopCmd(int milliseconds) => Give(SynCmdType.BattleStop, milliseconds);

    /// <summary>The last order: what clients still send changes nothing.</summary>
    public void AddBattleEndCmd()
    {
        Give(SynCmdType.BattleEnd);
        receivePaused = true;
    }

    public void addRoundEnter(RoundOptions options)
    {
        BattleCmdMsg m = New(SynCmdType.RoundEnter);
        var values = new CmdValues(m, reads: false);
        SyncCmd.RoundFields(ref values, ref options);
        Give(m);
    }

    public void addRoundStart() => Give(SynCmdType.RoundStart);
    public void AddRoundExtraTime(int milliseconds) => Give(SynCmdType.RoundExtraTime, milliseconds);

    /// <param name="milliseconds">How long the result stands.</param>
    public void addRoundEnd(int victoryCamp, int milliseconds) => Give(SynCmdType.RoundEnd, victoryCamp, milliseconds);

    public void addRoundExit() => Give(SynCmdType.RoundExit);
}

static partial class SyncCmd
{
    /// <summary>The phases of a battle and of its rounds. What they mean is up to the mode, which hears of them.</summary>
    static bool Course(BattleCmdMsg m)
    {
        switch (m.CmdType)
        {
            case SynCmdType.BattleBegin:
                if (Follows)
                {
                    RandomSeed.inst.Init(m.Value1, BattleLogicBase.SeedTable);
                    RandomSeed.inst.InitAllSeedIndex(m.Value2);
                }
                EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_BEGIN, Now);
                return true;
            case SynCmdType.BattleReady:
                EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_READYING, Now);
                return true;
            case SynCmdType.BattleStart:
                EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_START, Now);
                return true;
            case SynCmdType.BattleStop:
                EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_STOP, Now);
                return true;
            case SynCmdType.BattleEnd:
                EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_END, Now);
                return true;
            case SynCmdType.RoundEnter:
                RoundOptions options = default;
                var values = new CmdValues(m, reads: true);
                RoundFields(ref values, ref options);
                EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_ENTER, options);
                return true;
            case SynCmdType.RoundStart:
                EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_START);
                return true;
            case SynCmdType.RoundExtraTime:
                EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_EXTRA_TIME, m.Value1);
                return true;
            case SynCmdType.RoundEnd:
                EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_END, m.Value1, m.Value2);
                return true;
            case SynCmdType.RoundExit:
                EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_EXIT);
                // Nobody whom this frame's commands are meant for is there any more.
                if (SyncServerGameFrame.Instance is { } server)
                    server.skipFrame = true;
                else if (SyncGameFrame.Instance is { } client)
                    client.skipFrame = true;
                return true;
            case SynCmdType.ClientRoundReady:
                EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_CLIENT_READY, m.Value1);
                return true;
            default:
                return false;
        }
    }

    internal static void RoundFields(ref CmdValues v, ref RoundOptions options)
    {
        v.Nearest(ref options.RoundTime);
        v.Next(ref options.MaxExtraCount);
        v.Nearest(ref options.ExtraTime);
        v.Next(ref options.VictoryType);
        v.Next(ref options.VictoryParams);
        v.Nearest(ref options.ResurrectionTime);
        v.Nearest(ref options.InvincibleTime);
        v.Nearest(ref options.ReadyTime);
        v.Next(ref options.OpenDeadReplay);
        v.Next(ref options.OpenLastDeadReplay);
        v.Nearest(ref options.ExitTime);
    }
}
