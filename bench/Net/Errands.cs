using LastCamp.Game;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Where somebody goes who wants to try everything that a map has, one kind after another: lifts, ladders, doors, boards, water, and things that lie about.</summary>
sealed class Errands
{
    const float Farthest = 150, Top = 200, Neighbourhood = 80;

    readonly Dice dice;
    readonly Func<V3, List<Errand>>[] kinds;
    int next;
    V3? landing;

    public Errands(uint seed)
    {
        dice = new Dice(seed);
        next = (int)seed;
        kinds = [Things, Lifts, Ladders, Grenades, Doors, Boards, Things, Waters];
    }

    /// <summary>Where to come down from the air ship: where most kinds are near each other.</summary>
    public V3 Landing
    {
        get
        {
            if (landing is { } known)
                return known;
            List<Errand>[] all = [Ladders(default), Boards(default), Lifts(default), Doors(default)];
            V3[] best = [.. all.SelectMany(static kind => kind).Select(static place => place.At)
                .GroupBy(at => all.Count(kind => kind.Exists(other => SimMath.Distance(other.At, at) < Neighbourhood))).MaxBy(static g => g.Key) ?? Enumerable.Empty<V3>()];
            // Nobody lives long without a gun.
            List<Errand> guns = [.. Loose<Gun>(ObjManager.Instance.GetWeaponOnList())];
            landing = best.OrderByDescending(at => guns.Count(gun => SimMath.Distance(gun.At, at) < Neighbourhood)).FirstOrDefault();
            return landing.Value;
        }
    }

    /// <summary>The nearest mate whom somebody could lift up.</summary>
    public static Player? DownedMate(Player own) => ObjManager.Instance.GetCharOnList().Where(mate => IsDownedMate(mate, own)
        && SimMath.Distance(mate.nodeTrans.Position, own.nodeTrans.Position) < Farthest).MinBy(mate => SimMath.Distance(mate.nodeTrans.Position, own.nodeTrans.Position));

    /// <summary>The next place, seen from where somebody stands. Who has no gun looks for one first.</summary>
    public Errand? Next(Player own)
    {
        V3 at = own.nodeTrans.Position;
        if (!own.weaponSystem.hasGun() && Near([.. Loose<Gun>(ObjManager.Instance.GetWeaponOnList())], at, 4) is { } gun)
            return gun;
        foreach (Func<V3, List<Errand>> _ in kinds)
        {
            if (Near(kinds[next++ % kinds.Length](at), at, 2) is { } place)
                return place;
        }
        return null;
    }

    /// <summary>One of the nearest, as the very nearest may be out of reach.</summary>
    Errand? Near(List<Errand> all, V3 at, int among)
    {
        Errand[] near = [.. all.Where(place => SimMath.Distance(place.At, at) < Farthest).OrderBy(place => SimMath.Distance(place.At, at)).Take(among)];
        return near.Length > 0 ? near[dice.Next() % near.Length] : null;
    }

    static bool IsDownedMate(Player mate, Player own) =>
        mate != own && mate.charData.camp == own.charData.camp && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath;

    static List<Errand> Lifts(V3 _) => [.. All<MoveCube>().Select(static lift => new Errand(lift.Node.Position))];
    static List<Errand> Doors(V3 _) => [.. All<SceneDoor>().Select(static door => Errand.Through(door.Node, door.Node.Position))];
    static List<Errand> Boards(V3 _) => [.. All<Board>().Select(static board => new Errand(board.Node.Position))];

    static List<Errand> Ladders(V3 _)
    {
        List<Node> ladders = [];
        Node.WithTag(TagHelper.Ladder, ladders);
        // There is no way to the middle of one.
        return [.. ladders.Select(static ladder => Errand.Through(ladder, ladder.Position with { Y = ladder.Get<BoxCollider>()!.Bounds.Min.Y }))];
    }

    static List<Errand> Grenades(V3 _) => [.. Loose<Grenade>(ObjManager.Instance.GetItemOnList())];
    static List<Errand> Things(V3 _) => [.. Loose<Item>(ObjManager.Instance.GetItemOnList()), .. Loose<Item>(ObjManager.Instance.GetWeaponOnList())];

    /// <summary>What lies about for everybody to take.</summary>
    static IEnumerable<Errand> Loose<T>(IEnumerable<Item> all) where T : Item =>
        all.OfType<T>().Where(static thing => thing.itemData.isOnGround && !thing.hasBoxOwner() && thing.chkCanPickUp()).Select(static thing => new Errand(thing.nodeTrans.Position));

    /// <summary>The nearest deep water, if any is near.</summary>
    static List<Errand> Waters(V3 at)
    {
        const float Step = 10, Deep = 2;
        for (float far = Step; far < Farthest; far += Step)
        {
            for (int angle = 0; angle < 360; angle += 20)
            {
                V3 place = at + SimMath.Euler(0, angle, 0) * new V3(0, 0, far), above = place with { Y = Top };
                if (Physics.Ray(above, -V3.UnitY, out Hit water, Top, LayerHelper.WaterLayerMask) && !Physics.Ray(above, -V3.UnitY, out _, Top - water.Point.Y + Deep, LayerHelper.GetGroundLayerMask()))
                    return [new Errand(water.Point)];
            }
        }
        return [];
    }

    static List<T> All<T>() where T : Component
    {
        List<T> all = [];
        Component.All(all);
        return all;
    }
}
