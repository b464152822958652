namespace LastCamp.ContentBuilder;

/// <summary>What happens on the gun while its owner reloads: the magazine goes with the left hand, and a fresh one comes back.</summary>
static class GunClips
{
    internal const string Folder = "Ani/AniWeapon/";

    /// <summary>The node of a gun's model that moves, at rest in the origin of the gun.</summary>
    const string Magazine = "Magazine";

    // Shares of a reload: taken out, put away, drawn from the belt, put in.
    const float Out = 0.2f, Gone = 0.364f, Fresh = 0.436f, In = 0.591f;

    internal static Clip Of(Movement reload)
    {
        Body[] bodies = Array.ConvertAll(reload.Sample(), static p => new Body(p));
        Spot[] hands = Array.ConvertAll(bodies, static b => b.Bones[Body.LeftShoulder + 3].From(b.Bones[Body.Weapon]));
        int last = hands.Length - 1;
        Spot taken = hands[(int)(Out * last)], given = hands[(int)(In * last)];
        var places = new V3[hands.Length];
        var turns = new Q[hands.Length];
        var scales = new V3[hands.Length];
        for (int i = 0; i <= last; i++)
        {
            float share = (float)i / last;
            bool held = share is > Out and < In;
            // The hand keeps the grip it took the old one with, or puts the new one in with.
            Spot at = held ? Spot.Origin.From(share < Fresh ? taken : given).In(hands[i]) : Spot.Origin;
            (places[i], turns[i], scales[i]) = (at.At, at.Turn, share is > Gone and < Fresh ? default : V3.One);
        }
        return new Clip { Length = reload.Length, Tracks = [new ClipTrack { Node = Magazine, Places = places, Turns = turns, Scales = scales }] };
    }
}
