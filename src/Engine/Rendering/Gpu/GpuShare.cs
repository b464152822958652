namespace LastCamp.Engine;

/// <summary>A drawing's share of a device that others may use, too: at its end all that it has made there goes.</summary>
sealed class GpuShare(IGpu device) : IGpu
{
    readonly HashSet<GpuThing> made = [];

    public string Device => device.Device;
    public bool InSoftware => device.InSoftware;
    public bool HasCompute => device.HasCompute;

    public GpuProgram? Build(string name, string vertex, string fragment) => device.Build(name, vertex, fragment) is { } program ? Own(program) : null;
    public GpuBuffer Buffer(string name, BufferUse use) => Own(device.Buffer(name, use));
    public void Fill(GpuBuffer buffer, ReadOnlySpan<byte> data) => device.Fill(buffer, data);

    public GpuShape Shape(string name, CornerForm form, GpuBuffer? corners, GpuBuffer? triangles, GpuBuffer? instances, bool small = false) =>
        Own(device.Shape(name, form, corners, triangles, instances, small));

    public GpuPicture Picture(string name, in PictureForm form) => Own(device.Picture(name, form));
    public void Fill(GpuPicture picture, int x, int y, int width, int height, ReadOnlySpan<byte> data) => device.Fill(picture, x, y, width, height, data);
    public void Mips(GpuPicture picture) => device.Mips(picture);
    public void Show(GpuPicture picture, int first, int last) => device.Show(picture, first, last);
    public void Blunt(GpuPicture picture, float bias) => device.Blunt(picture, bias);

    public void Free(GpuThing thing)
    {
        made.Remove(thing);
        device.Free(thing);
    }

    public void Aim(GpuPicture? color, GpuPicture? depth, int layer = 0, int level = 0) => device.Aim(color, depth, layer, level);
    public void Area(int x, int y, int width, int height) => device.Area(x, y, width, height);
    public void Clip(int x, int y, int width, int height) => device.Clip(x, y, width, height);
    public void Clear(V4? color, bool depth) => device.Clear(color, depth);
    public void Block(int place, GpuBuffer buffer) => device.Block(place, buffer);
    public void Set(GpuProgram program, GpuValue value, ReadOnlySpan<float> numbers) => device.Set(program, value, numbers);
    public void Bind(int unit, GpuPicture picture) => device.Bind(unit, picture);
    public void Draw(in DrawCall call) => device.Draw(call);
    public void Copy(GpuPicture? from, GpuPicture? to, bool depth = false) => device.Copy(from, to, depth);
    public void Read(GpuPicture? from, int width, int height, Span<Rgba> into) => device.Read(from, width, height, into);
    public void Finish() => device.Finish();

    public void Dispose()
    {
        foreach (GpuThing thing in made)
            device.Free(thing);
        made.Clear();
    }

    T Own<T>(T thing) where T : GpuThing
    {
        made.Add(thing);
        return thing;
    }
}
