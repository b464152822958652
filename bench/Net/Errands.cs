using LastCamp.Game;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Where somebody goes who wants to try everything that a map has: ladders, lifts, doors, boards, portals and things that lie about.</summary>
sealed class Errands(Dice dice)
{
    const float Finds = 40;

    readonly List<V3> places = [];
    int known;

    /// <summary>The next place, seen from where somebody stands.</summary>
    public V3? Next(Player own)
    {
        if (ObjManager.Instance.GetCharOnList().FirstOrDefault(mate => IsDownedMate(mate, own)) is { } downed)
            return downed.nodeTrans.Position;
        V3 at = own.nodeTrans.Position;
        List<Item> near = [.. ObjManager.Instance.GetItemOnList().Concat(ObjManager.Instance.GetWeaponOnList()).Where(i => i.itemData.isOnGround && SimMath.Distance(i.nodeTrans.Position, at) < Finds)];
        if (near.Count > 0 && dice.Next() % 2 == 0)
            return near[(int)(dice.Next() % near.Count)].nodeTrans.Position;
        // A lift or a ladder is far away on an island.
        if (places.Count == 0 || known++ % 8 == 0)
            Look();
        return places.Count == 0 ? null : places[(int)(dice.Next() % places.Count)];
    }

    static bool IsDownedMate(Player mate, Player own) =>
        mate != own && mate.charData.camp == own.charData.camp && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath;

    void Look()
    {
        places.Clear();
        Add<MoveCube>();
        Add<SceneDoor>();
        Add<Portal>();
        Add<Board>();
        List<Node> ladders = [];
        Node.WithTag(TagHelper.Ladder, ladders);
        // Their foot: there is no way to the middle.
        places.AddRange(ladders.Select(static ladder => ladder.Get<BoxCollider>() is { } box ? ladder.Position with { Y = box.Bounds.Center.Y - box.Bounds.Half.Y } : ladder.Position));
    }

    void Add<T>() where T : Component
    {
        List<T> all = [];
        Component.All(all);
        places.AddRange(all.Select(static one => one.Node.Position));
    }
}
