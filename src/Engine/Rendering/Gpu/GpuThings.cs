namespace LastCamp.Engine;

/// <summary>Something that lives on the graphics card; its number is the device's own, and 0 once it is freed.</summary>
public abstract class GpuThing(string name)
{
    public string Name { get; } = name;
    public uint Handle { get; set; }

    public override string ToString() => Name;
}

/// <summary>A compiled shader with what it asks for.</summary>
public sealed class GpuProgram(string name) : GpuThing(name)
{
    /// <summary>The values it reads, by the number of their name.</summary>
    public GpuValue[] Values { get; set; } = [];

    /// <summary>The pictures it reads; a picture's place in this list is its unit.</summary>
    public int[] Pictures { get; set; } = [];

    /// <summary>Where a value stands in the program, or -1.</summary>
    public int Place(int id)
    {
        foreach (GpuValue v in Values)
        {
            if (v.Id == id)
                return v.Place;
        }
        return -1;
    }

    public int Unit(int id) => Array.IndexOf(Pictures, id);
}

/// <summary>A value of a program: one to four numbers, or a matrix, or a list of them.</summary>
public readonly record struct GpuValue(int Id, int Place, GpuKind Kind, int Count);

public enum GpuKind
{
    Number,
    Whole,
    V2,
    V3,
    V4,
    M4,
}

public enum BufferUse
{
    Corners,
    Triangles,
    Block,
}

public sealed class GpuBuffer(string name, BufferUse use) : GpuThing(name)
{
    public BufferUse Use { get; } = use;
    public int Size { get; set; }
}

/// <summary>How the bytes of corners are read.</summary>
public enum CornerForm
{
    /// <summary><see cref="ModelCorner"/>, with a <see cref="ModelInstance"/> for each copy.</summary>
    Model,

    /// <summary><see cref="FlatVertex"/>.</summary>
    Flat,

    /// <summary>No corners: the shader makes them from their number, with a <see cref="ModelInstance"/> for each copy.</summary>
    Numbers,
}

/// <summary>Buffers joined for drawing.</summary>
public sealed class GpuShape(string name) : GpuThing(name)
{
    public GpuBuffer? Triangles { get; init; }
    public GpuBuffer? Instances { get; init; }

    /// <summary>Triangles are given in two bytes a corner, not four.</summary>
    public bool Short { get; init; }
}

public enum PictureKind
{
    /// <summary>Four bytes.</summary>
    Color,
    Light,
    Number,

    /// <summary>Four exact numbers.</summary>
    Numbers,
    Byte,
    Height,
    Depth,

    /// <summary>Depth that shaders compare with, several layers.</summary>
    Shadow,
}

/// <summary>What a picture on the graphics card is like.</summary>
public readonly record struct PictureForm(int Width, int Height, PictureKind Kind, Sampling Sampling = Sampling.Clamped, int Samples = 1, int Layers = 1, bool Mips = false);

public sealed class GpuPicture(string name, PictureForm form) : GpuThing(name)
{
    public PictureForm Form { get; } = form;

    /// <summary>What <see cref="IGpu.Blunt"/> was last told.</summary>
    internal float Bias { get; set; }
}
