namespace LastCamp.Game.Ui;

/// <summary>What the HUD shows of the round, as seen from the own camp.</summary>
[AutoRegistLua]
public sealed class HudRound
{
    /// <summary>Seconds; he is on his way.</summary>
    const float Soon = 0.1f;

    /// <summary>False between rounds and in modes without any.</summary>
    public bool Running { get; private set; }

    public bool Readying { get; private set; }
    public bool Over { get; private set; }

    /// <summary>The round that runs or comes next, from 1.</summary>
    public int Number { get; private set; }

    /// <summary>Seconds until the round begins or, once it has, until it ends.</summary>
    public float Clock { get; private set; }

    // Kills where they decide the round, else rounds won
    public int OwnScore { get; private set; }
    public int OtherScore { get; private set; }

    /// <summary>Seconds until the own player comes back; 0 while that is not known.</summary>
    public float ReturnWait { get; private set; }

    internal void Take(int ownId, int ownCamp)
    {
        var logic = BattleManager.Instance?.BattleScene?.logic as BattleLogicBase;
        Running = logic?.CurrentRound is not null;
        (Readying, Over, ReturnWait) = (false, false, 0);
        Number = (logic?.PlayedRounds ?? 0) + 1;
        if (logic?.CurrentRound is not { } round)
            return;
        Over = round.Status == RoundStatus.Stopped;
        Readying = round.Status == RoundStatus.Readying;
        Clock = Readying ? round.ReadyTimeRest : round.TotalRoundTime - round.PassedTime;
        if (round.Revivable && round.Data.GetPlayer(ownId) is { } own)
            ReturnWait = own.Status switch
            {
                // The wait begins when his body is gone.
                PlayerRoundStatus.Dying => DyingSeconds(ownId) + round.Options.ResurrectionTime,
                PlayerRoundStatus.Died or PlayerRoundStatus.Reviving => MathF.Max(own.ResurrectionTime, Soon),
                _ => 0,
            };
        OwnScore = OtherScore = 0;
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
        {
            int score = round.Options.VictoryType == VictoryType.KillNumber
                ? round.Data.Camps.GetValueOrDefault(camp.Camp)?.KillTimes ?? 0
                : camp.WinRoundTimes;
            if (camp.Camp == ownCamp)
                OwnScore = score;
            else
                OtherScore = score;
        }
    }

    static float DyingSeconds(int id) =>
        ObjManager.Instance.GetCharacterByPvpId(id)?.GetSkillPart().currentBaseAction is { } end ? end.FramesLeft * GameSettings.Instance.fixDeltaTime : 0;
}
