/*
 * Picks a typeface for a weight and a letter, and remembers the answer so that the search runs
 * once for each pair. A search first tries the system faces that are already open, then moves one
 * shared enumerator on through the font files. Faces opened on the way stay in a list until
 * Dispose, since later letters may need them.
 */
using SkiaSharp;

namespace LastCamp.Engine.Desktop;

/// <summary>Finds a face that has a letter: the game's own font, else the first font of the system that knows it.</summary>
sealed class FontFaces : IDisposable
{
    readonly SKTypeface[] own;
    readonly Dictionary<(Font, int), SKTypeface> known = [];
    readonly List<SKTypeface> system = [];
    IEnumerator<string>? files;

    internal FontFaces()
    {
        SKTypeface medium = BuiltInFonts.Load("Inter-Medium.ttf") ?? BuiltInFonts.Load("Inter-Regular.ttf") ?? SKTypeface.Default;
        // Must stand in the order of Font's values, which are cast to the index. A weight that
        // can't be loaded shares the medium face.
        own = [medium, BuiltInFonts.Load("Inter-SemiBold.ttf") ?? medium, BuiltInFonts.Load("Inter-Bold.ttf") ?? medium];
    }

    internal SKTypeface Of(Font font) => own[(int)font];

    internal SKTypeface For(Font font, int letter)
    {
        if (known.TryGetValue((font, letter), out SKTypeface? face))
            return face;
        SKTypeface usual = own[(int)font];
        // A letter that no font has is remembered with the usual face too, so its failed search
        // isn't repeated.
        return known[(font, letter)] = Has(usual, letter) ? usual : Search(letter) ?? usual;
    }

    static bool Has(SKTypeface face, int letter)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter);
    }

    SKTypeface? Search(int letter)
    {
        foreach (SKTypeface t in system)
        {
            if (Has(t, letter))
                return t;
        }
        // Fonts are opened one after the other, only as far as letters ask for them.
        files ??= SystemFonts().GetEnumerator();
        // Goes on where the last search stopped: if that one ended at the third file, this one
        // begins with the fourth.
        while (files.MoveNext())
        {
            if (SKTypeface.FromFile(files.Current) is not { } t)
                continue;
            system.Add(t);
            if (Has(t, letter))
                return t;
        }
        return null;
    }

    static IEnumerable<string> SystemFonts()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/usr/share/fonts", "/usr/local/share/fonts",
            Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts"), "/System/Library/Fonts", "/Library/Fonts",
        ];
        var deep = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        // Sorted by whole path, so the same files are tried in the same order each time.
        return folders.Where(Directory.Exists)
            .SelectMany(f => Directory.EnumerateFiles(f, "*", deep))
            .Where(static f => Path.GetExtension(f).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .Order(StringComparer.Ordinal);
    }

    public void Dispose()
    {
        foreach (SKTypeface t in own.Concat(system))
            t.Dispose();
    }
}
