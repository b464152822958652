using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Bots;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

// People who hurry and rest, and have what they need for it.
sealed partial class NetPeer
{
    readonly Dictionary<int, List<(double At, string What)>> courses = []; // by player

    /// <summary>Seconds for which all is over that a client's player has done; 0 while he is busy, or out.</summary>
    public double RestsFor
    {
        get
        {
            using Peer.Scope _ = peer.Enter();
            return Find(this) is { } own && !own.IsDeadState() ? hands!.RestsFor(Next / 1000) : 0;
        }
    }

    /// <summary>The keys since the last rest.</summary>
    public string Rush => hands!.ToString();

    /// <summary>What a client's player carries, as this peer knows it.</summary>
    public SortedDictionary<string, string>? BelongingsOf(NetPeer client)
    {
        using Peer.Scope _ = peer.Enter();
        return Find(client) is { } player ? Belongings.Of(player) : null;
    }

    /// <summary>Prints what a client's player has done since his last rest, as this peer saw it, with milliseconds.</summary>
    public void TellCourse(NetPeer client)
    {
        using Peer.Scope _ = peer.Enter();
        double began = client.hands!.RushBegan;
        foreach ((double at, string what) in courses.GetValueOrDefault(Find(client)?.charData.PvpId ?? 0) ?? [])
        {
            if (at >= began)
                Console.WriteLine($"    {Name} {(at - began) * 1000,5:0}: {what}");
        }
    }

    /// <summary>Lets somebody have again what he has used up.</summary>
    public void Supply(NetPeer client)
    {
        using Peer.Scope _ = peer.Enter();
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale && Find(client) is { } player)
            Belongings.Supply(player);
    }

    static Player? Find(NetPeer client) =>
        ObjManager.Instance is { } objects && BattleData.Instance.GetPlayer(client.Id) is { } info ? objects.GetCharacterByPvpId(info.PvpId) : null;

    /// <summary>Bots would end every rest, so they stand still.</summary>
    void FollowCourses()
    {
        if (hands is null)
            AIManager.Instance.AIList.ForEach(static mind => mind.Pause());
        foreach (Player player in ObjManager.Instance?.GetCharOnList() ?? [])
        {
            if (player.charData.Is_AI || player.isRecycleState)
                continue;
            if (!courses.TryGetValue(player.charData.PvpId, out List<(double At, string What)>? course))
                courses[player.charData.PvpId] = course = [];
            string now = Belongings.Course(player);
            if (course.Count == 0 || course[^1].What != now)
                course.Add((Next / 1000, now));
        }
    }
}
