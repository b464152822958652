using System.Reflection;
using SkiaSharp;

namespace LastCamp.Engine.Desktop;

/// <summary>The font that comes with the game, read out of its package's resources.</summary>
static class BuiltInFonts
{
    const string Resources = "!AvaloniaResources", Assembly = "Avalonia.Fonts.Inter";

    /// <summary>A face by the end of its file's name, such as "Inter-Bold.ttf"; null when the package is damaged.</summary>
    internal static SKTypeface? Load(string file)
    {
        try
        {
            using Stream? all = System.Reflection.Assembly.Load(Assembly).GetManifestResourceStream(Resources);
            if (all is null)
                return null;
            using var reader = new BinaryReader(all);
            int indexLength = reader.ReadInt32();
            reader.ReadInt32(); // version
            int count = reader.ReadInt32();
            for (int i = 0; i < count; i++)
            {
                string path = reader.ReadString();
                int offset = reader.ReadInt32(), size = reader.ReadInt32();
                if (!path.EndsWith(file, StringComparison.OrdinalIgnoreCase))
                    continue;
                all.Position = 4 + indexLength + offset;
                return SKTypeface.FromData(SKData.CreateCopy(reader.ReadBytes(size)));
            }
        }
        catch (Exception e) when (e is IOException or BadImageFormatException)
        {
            Log.Caught(e);
        }
        return null;
    }
}
