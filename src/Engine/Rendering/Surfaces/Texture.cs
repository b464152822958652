namespace LastCamp.Engine;

/// <summary>How a picture is read between its points and beyond its border.</summary>
public enum Sampling
{
    /// <summary>Smooth, with smaller copies for the distance, repeated beyond the border.</summary>
    Tiled,

    /// <summary>Smooth, the border goes on.</summary>
    Clamped,

    /// <summary>Hard points.</summary>
    Pixels,
}

/// <summary>
/// A picture for drawing: a file, or points that code sets and changes. On a headless program only its path is known.
/// </summary>
public class Texture : Asset
{
    public int Width { get; set; }
    public int Height { get; set; }

    /// <summary>The picture file, until it went to the graphics card.</summary>
    public byte[] File { get; set; } = [];

    /// <summary>Four bytes a point, rows from the bottom; empty for what only the graphics card knows.</summary>
    public Rgba[] Pixels { get; private set; } = [];

    public Sampling Sampling { get; set; } = Sampling.Tiled;

    /// <summary>The values are measures, not colours: they reach the shaders as they are.</summary>
    public bool Linear { get; set; }

    /// <summary>The part that changed since the graphics card last took it over.</summary>
    internal (int X, int Y, int Width, int Height) Changed { get; set; }

    /// <summary>The graphics card's copy.</summary>
    internal GpuPicture? Drawn { get; set; }

    public static Texture Of(int width, int height, Rgba[]? pixels = null)
    {
        var made = new Texture { Width = width, Height = height, Pixels = pixels ?? new Rgba[width * height] };
        made.Changed = (0, 0, width, height);
        return made;
    }

    /// <summary>A picture out of a PNG or JPEG file; damaged ones give a white point and an error in the log.</summary>
    public static Texture Decode(byte[] file)
    {
        (int width, int height, Rgba[] pixels) = Pictures.Read(file);
        return Of(width, height, pixels);
    }

    /// <summary>Replaces a part of the points; only this part travels to the graphics card.</summary>
    public void Write(int x, int y, int width, int height, ReadOnlySpan<Rgba> points)
    {
        if (x < 0 || y < 0 || width <= 0 || height <= 0 || x + width > Width || y + height > Height || points.Length < width * height)
        {
            Log.Write(Level.Error, $"{width} x {height} points at {x}, {y} don't fit into {Name} of {Width} x {Height}");
            return;
        }
        for (int row = 0; row < height; row++)
            points.Slice(row * width, width).CopyTo(Pixels.AsSpan((y + row) * Width + x));
        Changed = Join(Changed, (x, y, width, height));
    }

    /// <summary>As a PNG file.</summary>
    public virtual byte[] Png() => Pictures.Write(Width, Height, Pixels);

    /// <summary>Reads the points out of the file when nobody did yet.</summary>
    public void Open()
    {
        if (File.Length == 0)
        {
            if (Pixels.Length == 0)
                (Width, Height, Pixels) = (1, 1, [Rgba.White]);
        }
        else
        {
            (Width, Height, Pixels) = Pictures.Read(File);
            File = [];
        }
        Changed = (0, 0, Width, Height);
    }

    protected override void OnEnd()
    {
        if (Drawn is not null)
            Peer.Current.Get<Drawing>().Free(Drawn);
        Drawn = null;
        base.OnEnd();
    }

    static (int, int, int, int) Join((int X, int Y, int W, int H) a, (int X, int Y, int W, int H) b)
    {
        if (a.W == 0)
            return b;
        int x = Math.Min(a.X, b.X), y = Math.Min(a.Y, b.Y);
        return (x, y, Math.Max(a.X + a.W, b.X + b.W) - x, Math.Max(a.Y + a.H, b.Y + b.H) - y);
    }
}
