namespace LastCamp.Bench;

/// <summary>What a place did to somebody who walked there.</summary>
readonly record struct Mishap(string What, V3 At, V3 Before, V3 Began, string Doing)
{
    public override string ToString() => $"{What} at {Text(At)}, a frame before at {Text(Before)}, set out at {Text(Began)}: {Doing}";

    static string Text(V3 p) => FormattableString.Invariant($"{p.X:0.00} {p.Y:0.00} {p.Z:0.00}");
}
