namespace LastCamp.Engine;

/// <summary>Tweens one after another or beside each other, moved as one.</summary>
public sealed class Sequence : Tween
{
    const int Highest = 32;

    readonly List<(double At, Tween Tween)> parts = [];

    /// <summary>How many sequences lie in each other from here down.</summary>
    int height = 1;

    Sequence(EngineObject? owner) : base(0, owner) { }

    /// <summary>An empty sequence, to be filled in the frame it is made.</summary>
    public static Sequence Make(EngineObject? owner = null) => Start(new Sequence(owner));

    /// <summary>Adds a tween at the end.</summary>
    public Sequence Append(Tween tween) => Insert(Seconds, tween);

    /// <summary>Adds a tween that starts at this time of the sequence.</summary>
    public Sequence Insert(float at, Tween tween)
    {
        if (Nested || tween.Nested || ReferenceEquals(tween, this) || tween.Killed || HeightOf(tween) >= Highest)
        {
            Log.Write(Level.Error, "A tween can be in one sequence only, not in itself and not endlessly deep; a sequence is filled before it goes into another");
            return this;
        }
        if (tween.Loops < 0)
        {
            Log.Write(Level.Warning, "An endless tween in a sequence runs once");
            tween.Loops = 1;
        }
        tween.Nested = true;
        height = Math.Max(height, HeightOf(tween) + 1);
        parts.Add((at, tween));
        parts.Sort(static (a, b) => a.At.CompareTo(b.At));
        Seconds = MathF.Max(Seconds, (float)(at + tween.Whole));
        return this;
    }

    static int HeightOf(Tween tween) => (tween as Sequence)?.height ?? 0;

    private protected override void Prepare() { }

    private protected override void Show(double time, int loopsBefore)
    {
        foreach ((double start, Tween t) in parts)
        {
            if (t.HasOwner && EngineObject.Gone(t.Owner))
                continue;
            double local = Math.Min(time - start, t.Whole);
            if (local < 0)
                t.ToStart();
            else if (!t.IsComplete || local < t.Whole)
                t.MoveTo(local);
        }
    }

    internal override void ToStart()
    {
        for (int i = parts.Count - 1; i >= 0; i--)
            parts[i].Tween.ToStart();
        base.ToStart();
    }
}
