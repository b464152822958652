using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Bots;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

// People who hurry and rest, and have what they need for it.
sealed partial class NetPeer
{
    static readonly int[] Guns = [201101000, 201102000, 201103000, 201201000, 201301000, 201401000, 201501000, 201601000];

    /// <summary>What is in a bag at least: grenades, bandages, cells, a hook and rounds.</summary>
    static readonly (int Item, int Count)[] Needs =
        [(204010001, 2), (300600001, 2), (300500001, 2), (300700001, 1), (300400001, 60), (300400002, 60), (300400003, 10), (300400004, 10)];

    readonly Dictionary<int, List<(double At, string What)>> courses = []; // by player
    int gunsGiven;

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

    /// <summary>Gives somebody what he has used up, and takes some of his health, so that he can heal himself.</summary>
    public void Supply(NetPeer client)
    {
        const int Near = 8, Hurt = 40;
        using Peer.Scope _ = peer.Enter();
        if (GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale || Find(client) is not { } player)
            return;
        (SyncServerGameFrame orders, GameSceneManager map, CharData data) = (SyncServerGameFrame.Instance!, GameSceneManager.Instance!, player.charData);
        V3 at = player.nodeTrans.Position;
        if (ObjManager.Instance.GetWeaponOnList().Count(gun => gun.itemData.isOnGround && SimMath.Distance(gun.nodeTrans.Position, at) < Near) < 3)
            orders.addCreatOneWeapon(map.getItemPvpId(), Guns[gunsGiven++ % Guns.Length], (int)GameEnum.ItemType.Gun, at + new V3(0.7f, 0.5f, 0.3f), 0);
        foreach ((int item, int count) in Needs)
        {
            if (player.GetBagPart().itemBag.Contains(null) && player.GetBagPart().itemBag.Sum(held => held?.getItemId() == item ? held.getItemCount() : 0) < count)
                orders.addCreatItem(map.getItemPvpId(), item, at, 0, count, 0, 0, data.PvpId, 1);
        }
        if (data.HPCur > data.HpMax - Hurt / 2)
            orders.addDeadDamageCmd(new SynHurtInfo { atkerPvpId = data.PvpId, hpCur = data.HPCur - Hurt, shieldCur = data.ShieldCur / 2, damage = Hurt }, data.PvpId, false, 0);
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
