using LastCamp.Game.App;

namespace LastCamp.Bench;

/// <summary>Draws the same moment with and without what hides behind other things: not a point may differ.</summary>
sealed class HiddenThings(string? folder)
{
    /// <summary>Whoever was told that he is hidden comes back within so many frames.</summary>
    const int Settling = 5;

    /// <summary>A moment that goes on moving after so many looks can't be compared.</summary>
    const int MostLooks = 12;

    /// <summary>Far shadows come a few at a time, and fewest at the lowest tier.</summary>
    static int Ready => Quality.Level == 0 ? 60 : 12;

    /// <summary>Differences of colours that nobody sees.</summary>
    const int Faint = 6;

    int most, differing, restless, pairs;

    internal void Compare(string name)
    {
        // What is hidden leaves room for more grass.
        Quality.Grass = false;
        Pass(Ready);
        if (Rest() is { } with)
            Count(name, with, Draw(hides: false));
        else
            CountRestless(name);
        Quality.Hiding = true;
    }

    internal void Print()
    {
        Measure.Print("pairs", pairs, "");
        Measure.Print("restless", restless, "");
        Measure.Print("differing-pairs", differing, "");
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

    /// <summary>Waits until everything has loaded and two pictures in a row are the same.</summary>
    static Texture? Rest()
    {
        Texture before = Draw(hides: true);
        for (int i = 0; i < MostLooks; i++)
        {
            Texture now = Draw(hides: true);
            if (GameAssetManager.Instance is not { IsLoading: true } && Differing(before, now) == 0)
                return now;
            before = now;
        }
        return null;
    }

    void Count(string name, Texture with, Texture without)
    {
        int points = Differing(with, without);
        (most, pairs) = (Math.Max(most, points), pairs + 1);
        if (points == 0)
            return;
        differing++;
        Console.WriteLine($"{name}: {points} points differ");
        if (folder is null)
            return;
        File.WriteAllBytes(Path.Combine(folder, $"{name}-hides.png"), with.Png());
        File.WriteAllBytes(Path.Combine(folder, $"{name}-all.png"), without.Png());
    }

    void CountRestless(string name)
    {
        restless++;
        Console.WriteLine($"{name} does not come to rest");
    }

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
