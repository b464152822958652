namespace LastCamp.Engine;

/// <summary>
/// The graphics device as the renderer sees it. The window's program draws with OpenGL, tests keep a list of what was asked for.
/// </summary>
public interface IGpu : IDisposable
{
    /// <summary>The driver's own name for the device.</summary>
    string Device { get; }

    /// <summary>No graphics card: the processor draws.</summary>
    bool InSoftware { get; }

    bool HasCompute { get; }

    /// <summary>Null after an error in the log.</summary>
    GpuProgram? Build(string name, string vertex, string fragment);

    GpuBuffer Buffer(string name, BufferUse use);

    /// <summary>Gives a buffer new content; what was ordered before still sees the old one.</summary>
    void Fill(GpuBuffer buffer, ReadOnlySpan<byte> data);

    GpuShape Shape(string name, CornerForm form, GpuBuffer? corners, GpuBuffer? triangles, GpuBuffer? instances, bool small = false);
    GpuPicture Picture(string name, in PictureForm form);
    void Fill(GpuPicture picture, int x, int y, int width, int height, ReadOnlySpan<byte> data);

    /// <summary>Works out the smaller copies for the distance.</summary>
    void Mips(GpuPicture picture);

    /// <summary>Shaders see only these of a picture's ever smaller copies; 0 is the picture itself.</summary>
    void Show(GpuPicture picture, int first, int last);

    /// <summary>Above 0, shaders take its smaller copies sooner.</summary>
    void Blunt(GpuPicture picture, float bias);

    void Free(GpuThing thing);

    /// <summary>What follows is drawn into these pictures; without any, into the window.</summary>
    void Aim(GpuPicture? color, GpuPicture? depth, int layer = 0, int level = 0);

    void Area(int x, int y, int width, int height);

    /// <summary>Draws only inside; without a size, everywhere.</summary>
    void Clip(int x, int y, int width, int height);

    void Clear(V4? color, bool depth);

    void Block(int place, GpuBuffer buffer);
    void Set(GpuProgram program, GpuValue value, ReadOnlySpan<float> numbers);
    void Bind(int unit, GpuPicture picture);
    void Draw(in DrawCall call);

    /// <summary>Copies points as they are, joining several samples into one; both may be null for the window.</summary>
    void Copy(GpuPicture? from, GpuPicture? to, bool depth = false);

    /// <summary>Reads colours back, rows from the bottom; null is the window.</summary>
    void Read(GpuPicture? from, int width, int height, Span<Rgba> into);

    /// <summary>Waits until all is drawn.</summary>
    void Finish();
}
