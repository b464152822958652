using System.Globalization;

namespace LastCamp.Engine;

/// <summary>Draws nothing and writes down each order as a line, so that tests can read what a frame would have drawn.</summary>
public sealed class RecordingGpu : IGpu
{
    uint last;

    public string Device => "recording";
    public bool InSoftware { get; init; }
    public bool HasCompute { get; init; }

    /// <summary>Orders since the last <see cref="Forget"/>: "draw Project/Lit Crate 36 x 3" and the like.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>Off during measurements, since lines are garbage.</summary>
    public bool Writes { get; set; } = true;

    /// <summary>All that was made and not yet freed.</summary>
    public HashSet<GpuThing> Living { get; } = [];

    public void Forget() => Lines.Clear();

    public GpuProgram? Build(string name, string vertex, string fragment)
    {
        Note($"build {name}");
        return Made(new GpuProgram(name) { Handle = ++last });
    }

    public GpuBuffer Buffer(string name, BufferUse use) => Made(new GpuBuffer(name, use) { Handle = ++last });

    public void Fill(GpuBuffer buffer, ReadOnlySpan<byte> data)
    {
        if (Writes && buffer is { Use: BufferUse.Triangles, Size: 0 })
            Note($"send {buffer}");
        buffer.Size = data.Length;
    }

    public GpuShape Shape(string name, CornerForm form, GpuBuffer? corners, GpuBuffer? triangles, GpuBuffer? instances, bool small = false) =>
        Made(new GpuShape(name) { Handle = ++last, Triangles = triangles, Instances = instances, Short = small });

    public GpuPicture Picture(string name, in PictureForm form)
    {
        Note($"picture {name} {form.Width} x {form.Height} {form.Kind}");
        return Made(new GpuPicture(name, form) { Handle = ++last });
    }

    public void Fill(GpuPicture picture, int x, int y, int width, int height, ReadOnlySpan<byte> data) { }
    public void Mips(GpuPicture picture) { }
    public void Show(GpuPicture picture, int first, int last) { }
    public void Blunt(GpuPicture picture, float bias) => Note(string.Create(CultureInfo.InvariantCulture, $"blunt {picture.Name} {bias}"));

    public void Free(GpuThing thing)
    {
        Living.Remove(thing);
        thing.Handle = 0;
        Note($"free {thing}");
    }

    public void Aim(GpuPicture? color, GpuPicture? depth, int layer = 0, int level = 0)
    {
        if (Writes)
            Note($"aim {color?.Name ?? (depth is null ? "window" : depth.Name)}{(layer > 0 ? $" {layer}" : "")}");
    }

    public void Area(int x, int y, int width, int height) { }
    public void Clip(int x, int y, int width, int height) { }
    public void Clear(V4? color, bool depth) => Note("clear");
    public void Block(int place, GpuBuffer buffer) { }
    public void Set(GpuProgram program, GpuValue value, ReadOnlySpan<float> numbers) { }
    public void Bind(int unit, GpuPicture picture) { }

    public void Draw(in DrawCall call)
    {
        if (Writes)
            Note(string.Create(CultureInfo.InvariantCulture, $"draw {call.Program} {call.Shape} {call.Count} x {call.Instances}"));
    }

    public void Copy(GpuPicture? from, GpuPicture? to, bool depth = false)
    {
        if (Writes)
            Note($"copy {from?.Name ?? "window"} {to?.Name ?? "window"}");
    }

    /// <summary>Everything reads as solid white, so all ground counts as grassy: the worst case.</summary>
    public void Read(GpuPicture? from, int width, int height, Span<Rgba> into) => into.Fill(Rgba.White);

    public void Finish() { }
    public void Dispose() { }

    T Made<T>(T thing) where T : GpuThing
    {
        Living.Add(thing);
        return thing;
    }

    void Note(string line)
    {
        if (Writes)
            Lines.Add(line);
    }
}
