namespace LastCamp.Bench;

/// <summary>Draws the same moment with and without what hides behind other things: not a point may differ.</summary>
sealed class HiddenThings(string? folder)
{
    /// <summary>Whoever was told that he is hidden comes back within so many frames.</summary>
    const int Settling = 5;

    /// <summary>Far shadows come a few at a time, and fewest at the lowest tier.</summary>
    static int Ready => Quality.Level == 0 ? 60 : 12;

    /// <summary>Differences of colours that nobody sees.</summary>
    const int Faint = 6;

    int most, pairs;

    internal void Compare(string name)
    {
        // What is hidden leaves room for more grass.
        bool grass = Quality.Grass;
        Quality.Grass = false;
        Pass(Ready);
        (Texture with, Texture without) = (Draw(hides: true), Draw(hides: false));
        (Quality.Hiding, Quality.Grass) = (true, grass);
        int differing = Differing(with, without);
        (most, pairs) = (Math.Max(most, differing), pairs + 1);
        if (differing == 0 || folder is null)
            return;
        Console.WriteLine($"{name}: {differing} points differ");
        File.WriteAllBytes(Path.Combine(folder, $"{name}-hides.png"), with.Png());
        File.WriteAllBytes(Path.Combine(folder, $"{name}-all.png"), without.Png());
    }

    internal void Print()
    {
        Measure.Print("pairs", pairs, "");
        Measure.Print("most-differing-points", most, "");
    }

    /// <summary>How many points of two pictures anybody could tell apart.</summary>
    internal static int Differing(Texture one, Texture other)
    {
        int differing = 0;
        for (int i = 0; i < one.Pixels.Length; i++)
            differing += Differ(one.Pixels[i], other.Pixels[i]) ? 1 : 0;
        return differing;
    }

    internal static bool Differ(Rgba a, Rgba b) => Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B))) > Faint;

    static Texture Draw(bool hides)
    {
        Quality.Hiding = hides;
        Pass(Settling);
        return Peer.Current.Get<Drawing>().Screenshot();
    }

    /// <summary>Frames in which no time passes, so that wind and clips stand still.</summary>
    static void Pass(int frames)
    {
        for (int i = 0; i < frames; i++)
            Peer.Current.RunFrame(0);
    }
}
