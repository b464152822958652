namespace LastCamp.ContentBuilder;

/// <summary>The clips by which a lid swings open and shut.</summary>
static class LidClips
{
    const float Seconds = 1.167f, OpenAngle = -105;

    internal static object Add(Workbench bench, string unit, string path, V3 hinge)
    {
        foreach ((string name, float from, float to) in (ReadOnlySpan<(string, float, float)>)[("Open", 0, OpenAngle), ("Close", OpenAngle, 0)])
        {
            int poses = (int)MathF.Ceiling(Seconds * Clip.Rate) + 1;
            var turns = new Q[poses];
            for (int i = 0; i < poses; i++)
                turns[i] = SimMath.Euler(from + (to - from) * Swing(i / (poses - 1f), to < from), 0, 0);
            var clip = new Clip { Length = Seconds, Tracks = [new ClipTrack { Node = "Lid", Places = [hinge], Turns = turns }] };
            bench.Add(Target.Bundle, $"{path}/{name}.clip", clip.Write());
            bench.Offers($"Clip/{name}");
            bench.Needs(path, $"{path}/{name}", new Place(unit, 1));
        }
        return new { type = nameof(ClipPlayer), set = new { Clips = new[] { $"@{path}/Open", $"@{path}/Close" } } };
    }

    /// <summary>Opening jerks free, then swings a little too far; closing falls.</summary>
    static float Swing(float t, bool opens)
    {
        if (!opens)
            return t * t;
        float u = MathF.Min(1, t * 1.25f), back = 1 - u;
        return 1 + back * back * back * -1 + 0.35f * u * back * back;
    }
}
