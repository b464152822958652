using LastCamp.Game;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;

namespace LastCamp.Bench;

// Somebody who presses one key before the last has done its work, and then waits until all is done.
sealed partial class Hands
{
    /// <summary>Seconds after which everything has reached everybody, and for which he waits at most for what he is doing.</summary>
    const double Settles = 1.5, LongestDeed = 15;

    /// <summary>Seconds of rest, seconds for which he looks for his mates after the landing, and metres from them that are near enough.</summary>
    const double Breath = 1.5, Search = 45;
    const float Together = 6;

    static readonly object[] Hasty =
    [
        Key.G, Key.G, Key.G, Key.D1, Key.D1, Key.D1, Key.D2, Key.D2, Key.D3, Key.D3, Key.Tab, Key.Tab, Key.E, Key.E, Key.E, Key.V, Key.V, Key.R, Key.R, Key.D4, Key.D4, Key.D5,
        Key.F, Key.Q, Key.Z, Key.J, Key.Space, Key.LeftCtrl, Key.B, MouseButton.Left, MouseButton.Left, MouseButton.Left, MouseButton.Right, MouseButton.Right,
    ];

    readonly List<(object Key, double From, double To)> rush = [];
    double rushEnds = double.MaxValue, busyAt, searchEnds;

    /// <summary>He presses key after key, and then rests.</summary>
    public bool Hurries { get; init; }

    /// <summary>Seconds for which all that he has done has been over.</summary>
    public double RestsFor(double now) => now > rushEnds + LongestDeed ? now - rushEnds - LongestDeed : Math.Max(0, now - Math.Max(rushEnds, busyAt) - Settles);

    public double RushBegan => rush.Count > 0 ? rush[0].From : 0;

    /// <summary>What he has pressed since his last rest, with milliseconds.</summary>
    public override string ToString() => string.Join(", ", rush.Select(r => $"{r.Key} {(r.From - RushBegan) * 1000:0}-{(r.To - RushBegan) * 1000:0}"));

    void Hurry(Player own, double now, float seconds)
    {
        V3 at = own.nodeTrans.Position;
        if (searchEnds == 0)
            searchEnds = now + Search;
        if (now < searchEnds && SimMath.Distance(errands.Landing with { Y = at.Y }, at) > Together)
        {
            isThere = false;
            input.Keys.Add(Key.W);
            Turn(own.cameraCtrl, Towards(new Errand(errands.Landing), at, now), seconds);
            return;
        }
        if (own.charData is not { currentUpLayerAction: GameEnum.ActionLabel.UpIdle, currentBaseAction: GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch })
            busyAt = now;
        if (rush.Count == 0 || RestsFor(now) > Breath)
            Plan(now);
        input.Buttons.Clear();
        foreach ((object key, double from, double to) in rush)
        {
            if (now < from || now >= to)
                continue;
            if (key is Key pressed)
                input.Keys.Add(pressed);
            else
                input.Buttons.Add((MouseButton)key);
        }
    }

    void Plan(double now)
    {
        const int Most = 6;
        rush.Clear();
        if (!Input.CursorLocked)
            Add(Key.Escape, now, 0.1f);
        double at = now + 0.3;
        for (int left = 2 + (int)(dice.Next() % (Most - 1)); left > 0; left--)
        {
            object key = Hasty[dice.Next() % (uint)Hasty.Length];
            Add(key, at, key is MouseButton ? dice.Range(0.05f, 1.2f) : dice.Range(0.04f, 0.2f));
            if (key is Key.B)
                Add(Key.Escape, at + dice.Range(0.3f, 1), 0.1f);
            at += dice.Next() % 2 == 0 ? dice.Range(0.03f, 0.15f) : dice.Range(0.15f, 1);
        }
        rushEnds = rush.Max(static r => r.To);

        void Add(object key, double from, float held) => rush.Add((key, from, from + held));
    }
}
