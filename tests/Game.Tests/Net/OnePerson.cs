namespace LastCamp.Game.Tests.Net;

/// <summary>A shared battle in which one person plays, as each program has her.</summary>
static class OnePerson
{
    internal static Player? Ada => ObjManager.Instance.GetCharOnList().Find(static player => !player.charData.Is_AI);

    internal static void AwaitFight(this SharedBattle battle)
    {
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle && Ada is { charData.isBeginNoCtrl: false });
        battle.Run(1);
    }

    internal static void In(Peer program, Action<Player> deed)
    {
        using Peer.Scope _ = program.Enter();
        deed(Ada!);
    }

    internal static T In<T>(Peer program, Func<Player, T> question)
    {
        using Peer.Scope _ = program.Enter();
        return question(Ada!);
    }
}
