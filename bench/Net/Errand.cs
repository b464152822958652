using LastCamp.Game.Core;

namespace LastCamp.Bench;

/// <summary>A place to go to, and where to go on from there: through a door, up a ladder. Who stays where he is rides on a lift, or lifts up a mate.</summary>
readonly record struct Errand(V3 At, V3 Beyond)
{
    public Errand(V3 at) : this(at, at) { }

    /// <summary>From one side of something to the other.</summary>
    public static Errand Through(Node thing, V3 foot)
    {
        const float Run = 1.2f;
        V3 ahead = thing.Forward * Run;
        return new Errand(foot - ahead, foot + ahead);
    }
}
