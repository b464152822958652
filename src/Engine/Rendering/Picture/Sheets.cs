namespace LastCamp.Engine;

/// <summary>The pictures that a camera works on, by name. Each stays as long as its size and format do.</summary>
sealed class Sheets
{
    readonly Dictionary<(string Name, int Number), RenderTexture> all = [];

    internal RenderTexture Get(string name, V2 size, Format format = Format.Light, int samples = 1, int number = 0, bool mips = false)
    {
        int width = Math.Max(1, (int)size.X), height = Math.Max(1, (int)size.Y);
        if (all.TryGetValue((name, number), out RenderTexture? known) && (known.Width, known.Height, known.Format, known.Samples) == (width, height, format, samples))
            return known;
        known?.DestroyNow();
        return all[(name, number)] = new RenderTexture(width, height, format, samples, mips) { Name = name };
    }

    internal void Free()
    {
        foreach (RenderTexture sheet in all.Values)
            sheet.DestroyNow();
        all.Clear();
    }
}
