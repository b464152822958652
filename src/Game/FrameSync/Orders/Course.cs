namespace LastCamp.Game.FrameSync;

/// <param name="Cursor">Where the streams of random numbers begin.</param>
readonly record struct BattleBegin(int Seed, int Cursor);
readonly record struct BattleReady;
readonly record struct BattleStart;
readonly record struct BattleStop(int Milliseconds);
readonly record struct BattleEnd;
readonly record struct RoundStart;
readonly record struct RoundExtraTime(int Milliseconds);
readonly record struct RoundEnd(int VictoryCamp, int Milliseconds);
readonly record struct RoundExit;
readonly record struct ClientRoundReady(int Player);

readonly record struct RoundEnter(Milli RoundTime, int MaxExtraCount, Milli ExtraTime, VictoryType VictoryType, int VictoryParams, Milli ResurrectionTime,
    Milli InvincibleTime, Milli ReadyTime, Flag OpenDeadReplay, Flag OpenLastDeadReplay, Milli ExitTime)
{
    internal static RoundEnter With(RoundOptions o) => new(o.RoundTime, o.MaxExtraCount, o.ExtraTime, o.VictoryType, o.VictoryParams, o.ResurrectionTime,
        o.InvincibleTime, o.ReadyTime, o.OpenDeadReplay, o.OpenLastDeadReplay, o.ExitTime);

    internal RoundOptions Options => new()
    {
        RoundTime = RoundTime, MaxExtraCount = MaxExtraCount, ExtraTime = ExtraTime, VictoryType = VictoryType, VictoryParams = VictoryParams,
        ResurrectionTime = ResurrectionTime, InvincibleTime = InvincibleTime, ReadyTime = ReadyTime, OpenDeadReplay = OpenDeadReplay, OpenLastDeadReplay = OpenLastDeadReplay, ExitTime = ExitTime,
    };
}

public partial class SyncServerGameFrame
{
    /// <param name="CurrentGameSeedIndex">Where the streams of random numbers begin.</param>
    public void addBattleBeginCmd(int GameSeed, int CurrentGameSeedIndex) => Give(new BattleBegin(GameSeed, CurrentGameSeedIndex));

    public void AddBattleReadyCmd() => Give(new BattleReady());
    public void AddBattleStartCmd() => Give(new BattleStart());
    public void AddBattleStopCmd(int milliseconds) => Give(new BattleStop(milliseconds));

    /// <summary>The last order: what clients still send changes nothing.</summary>
    public void AddBattleEndCmd()
    {
        Give(new BattleEnd());
        receivePaused = true;
    }

    public void addRoundEnter(RoundOptions options) => Give(RoundEnter.With(options));
    public void addRoundStart() => Give(new RoundStart());
    public void AddRoundExtraTime(int milliseconds) => Give(new RoundExtraTime(milliseconds));

    /// <param name="milliseconds">How long the result stands.</param>
    public void addRoundEnd(int victoryCamp, int milliseconds) => Give(new RoundEnd(victoryCamp, milliseconds));

    public void addRoundExit() => Give(new RoundExit());
}

static partial class SyncCmd
{
    /// <summary>The phases of a battle and of its rounds. What they mean is up to the mode, which hears of them.</summary>
    static Deed[] Course() =>
    [
        On((BattleBegin o) =>
        {
            if (Follows)
            {
                RandomSeed.inst.Init(o.Seed, BattleLogicBase.SeedTable);
                RandomSeed.inst.InitAllSeedIndex(o.Cursor);
            }
            EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_BEGIN, Now);
        }, static o => $"The battle opens and waits for its players; random seed {o.Seed}"),
        On((BattleReady _) => EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_READYING, Now)),
        On((BattleStart _) => EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_START, Now), static _ => "The battle begins"),
        On((BattleStop _) => EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_STOP, Now), static _ => "The battle ends"),
        On((BattleEnd _) => EventCenter.sendForNativeLua(SystemEvent.BATTLELOGIC_ON_END, Now), static _ => "The battle is left"),
        On((RoundEnter o) => EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_ENTER, o.Options), static o => $"A round of {(int)o.RoundTime} s is prepared"),
        On((RoundStart _) => EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_START), static _ => "The round begins"),
        On((RoundExtraTime o) => EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_EXTRA_TIME, o.Milliseconds),
            static o => $"The round gets {o.Milliseconds / 1000} s of extra time"),
        On((RoundEnd o) => EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_END, o.VictoryCamp, o.Milliseconds),
            static o => $"The round ends; the winner is camp {o.VictoryCamp}"),
        On((RoundExit _) =>
        {
            EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_EXIT);
            // Nobody whom this frame's commands are meant for is there any more.
            if (SyncServerGameFrame.Instance is { } server)
                server.skipFrame = true;
            else if (SyncGameFrame.Instance is { } client)
                client.skipFrame = true;
        }, static _ => "The round is left"),
        On((ClientRoundReady o) => EventCenter.sendForNativeLua(SystemEvent.BATTLE_ROUND_CLIENT_READY, o.Player)),
    ];
}
