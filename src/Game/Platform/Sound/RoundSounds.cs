namespace LastCamp.Game.Platform;

/// <summary>
/// Tells by ear how a battle of rounds stands: the countdown, the start, music when a round is near its end, and who has won it.
/// It only looks at the rules, once a frame.
/// </summary>
sealed class RoundSounds
{
    const int CountedSeconds = 3, LastSeconds = 30, LastKills = 3;

    enum Moment
    {
        None,
        Waiting,
        Readying,
        Fighting,
        Closing,
        Decided,
    }

    Moment moment;
    int counted;

    internal void Follow()
    {
        var logic = BattleManager.Instance?.BattleScene?.logic as RoundBattleLogic;
        BattleRound? round = logic?.CurrentRound;
        if (SyncClientGameFrame.CatchesUp || SyncDeadReplay.isDeadRePlay)
            return;
        Moment now = logic is null ? Moment.None : MomentOf(round);
        if (now == Moment.Readying)
            Count((int)MathF.Ceiling(round!.ReadyTimeRest));
        if (now == moment)
            return;
        if (moment == Moment.Readying && now is Moment.Fighting or Moment.Closing)
            SoundManager.Play(SoundConst.Bank_UI, "Play_Start", null);
        // Who comes late has missed the quiet before the first round.
        if (moment == Moment.None && now is not (Moment.Waiting or Moment.Readying))
            SoundManager.PlayBackGroundSound();
        moment = now;
        switch (now)
        {
            case Moment.Waiting or Moment.Readying:
                // The end of a round takes all banks with it, and the wind.
                SoundManager.PlayBackGroundSound();
                break;
            case Moment.Closing:
                PlayMusic("Play_Music_Last");
                break;
            case Moment.Decided:
                PlayMusic(round!.VictoryCampId == OwnCamp ? "Play_Music_RoundWon" : "Play_Music_RoundLost");
                break;
        }
    }

    /// <summary>Whoever only watches is on the side of the winner.</summary>
    internal static int OwnCamp => BattleData.Instance.GetPlayer(GameSettings.Instance.UID ?? "")?.Camp ?? BattleData.Instance.VictoryCampId;

    static Moment MomentOf(BattleRound? round) => round?.Status switch
    {
        RoundStatus.Readying => Moment.Readying,
        RoundStatus.Started => IsClosing(round) ? Moment.Closing : Moment.Fighting,
        RoundStatus.Overtime => Moment.Closing,
        RoundStatus.Stopped => Moment.Decided,
        _ => Moment.Waiting,
    };

    static bool IsClosing(BattleRound round)
    {
        if (round.TotalRoundTime - round.PassedTime <= LastSeconds)
            return true;
        for (int i = 0; i < round.Data.Camps.Count && round.Options.VictoryType == VictoryType.KillNumber; i++)
        {
            if (round.Options.VictoryParams - round.Data.Camps.GetAt(i).Value.KillTimes <= LastKills)
                return true;
        }
        return false;
    }

    internal static void PlayMusic(string name)
    {
        SoundManager.Play(SoundConst.Bank_Music, SoundConst.Event_StopMusic, null);
        SoundManager.Play(SoundConst.Bank_Music, name, null);
    }

    void Count(int seconds)
    {
        if (seconds != counted && seconds is > 0 and <= CountedSeconds)
            SoundManager.Play(SoundConst.Bank_UI, "Play_Count", null);
        counted = seconds;
    }
}
