namespace LastCamp.ContentBuilder;

/// <summary>What happens on the gun while its owner reloads: the magazine goes with the left hand, and a fresh one comes back, or one shell after the other.</summary>
static class GunClips
{
    internal const string Folder = "Ani/AniWeapon/";

    /// <summary>The node of a gun's model that moves, at rest in the origin of the gun.</summary>
    const string Magazine = "Magazine";

    // Shares of a reload: taken out, put away, drawn from the belt, put in.
    const float Out = 0.2f, Gone = 0.364f, Fresh = 0.436f, In = 0.591f;

    // Shares of the time that a shell takes: pushed in, and the next one drawn from the belt.
    const float ShellIn = 0.34f, NextShell = 0.7f;

    internal static Clip Of(Movement reload) => Of(reload, (hands, share) =>
    {
        // The hand keeps the grip it took the old one with, or puts the new one in with.
        Spot? grip = share is <= Out or >= In ? null : hands[(int)((share < Fresh ? Out : In) * (hands.Length - 1))];
        return (grip, share is <= Gone or >= Fresh);
    });

    /// <summary>The shell is the node at rest inside the gun, where nobody sees it. There it ends, too.</summary>
    internal static Clip OfShells(Movement loop) => Of(loop, static (hands, share) =>
        (hands[(int)(ShellIn * (hands.Length - 1))], share is < ShellIn or > NextShell and < 1));

    /// <param name="hold">Tells for all places of the left hand and a share of the time how the hand holds it, if it does, and whether it is seen.</param>
    static Clip Of(Movement reload, Func<Spot[], float, (Spot? Grip, bool IsSeen)> hold)
    {
        Body[] bodies = Array.ConvertAll(reload.Sample(), static p => new Body(p));
        Spot[] hands = Array.ConvertAll(bodies, static b => b.Bones[Body.LeftShoulder + 3].From(b.Bones[Body.Weapon]));
        var places = new V3[hands.Length];
        var turns = new Q[hands.Length];
        var scales = new V3[hands.Length];
        for (int i = 0; i < hands.Length; i++)
        {
            (Spot? grip, bool isSeen) = hold(hands, (float)i / (hands.Length - 1));
            Spot at = grip is { } held ? Spot.Origin.From(held).In(hands[i]) : Spot.Origin;
            (places[i], turns[i], scales[i]) = (at.At, at.Turn, isSeen ? V3.One : default);
        }
        return new Clip { Length = reload.Length, Loop = reload.Loop, Tracks = [new ClipTrack { Node = Magazine, Places = places, Turns = turns, Scales = scales }] };
    }
}
