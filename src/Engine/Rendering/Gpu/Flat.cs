using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A corner of a widget: pixels from the bottom left, a place in its picture, a colour, and a second pair of values for its shader.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct FlatVertex(V2 Position, V2 UV, Rgba Color, V2 Extra = default);

/// <summary>Triangles of widgets that share picture, material and clipping.</summary>
public ref struct FlatBatch
{
    public ReadOnlySpan<FlatVertex> Corners;
    public ReadOnlySpan<ushort> Triangles;

    /// <summary>Null is plain white.</summary>
    public Texture? Picture;

    /// <summary>Null is the usual one of widgets, "Project/UI/Default".</summary>
    public Material? Material;

    /// <summary>Nothing outside is drawn, in pixels; without a size, all is.</summary>
    public Rect Clip;

    /// <summary>For widgets in the world: where their plane stands. Without it they lie on the screen.</summary>
    public M4? World;
}

/// <summary>Draws flat triangles over everything so far, in the order they come: the way of all widgets and texts.</summary>
public sealed class FlatPainter
{
    static readonly int MainTexture = Shader.Id("_MainTex"), Canvas = Shader.Id("_Canvas");

    readonly Painter painter;
    readonly GpuBuffer corners, triangles;
    readonly GpuShape shape;
    readonly Material usual;
    V2 size;
    M4 toClip;

    internal FlatPainter(Painter painter)
    {
        this.painter = painter;
        corners = painter.Gpu.Buffer("widgets", BufferUse.Corners);
        triangles = painter.Gpu.Buffer("widget triangles", BufferUse.Triangles);
        shape = painter.Gpu.Shape("widgets", CornerForm.Flat, corners, triangles, null, small: true);
        usual = new Material(Shader.Find("Project/UI/Default"));
    }

    /// <summary>The size of what is drawn on, in pixels.</summary>
    public V2 Size => size;

    internal void Begin(V2 onto, in M4 camera) => (size, toClip) = (onto, camera);

    public void Draw(in FlatBatch batch)
    {
        Material material = batch.Material ?? usual;
        if (batch.Corners.IsEmpty || batch.Triangles.IsEmpty || painter.Program(material, Variant.None) is not { } program)
            return;
        M4 place = batch.World is { } world ? SimMath.Mul(world, toClip) : new M4 { M11 = 2 / size.X, M22 = 2 / size.Y, M33 = 1, M41 = -1, M42 = -1, M44 = 1 };
        painter.Global(Canvas, place);
        painter.Global(MainTexture, batch.Picture is { } picture ? painter.Picture(picture) : painter.White);
        painter.Gpu.Fill(corners, MemoryMarshal.AsBytes(batch.Corners));
        painter.Gpu.Fill(triangles, MemoryMarshal.AsBytes(batch.Triangles));
        painter.Apply(program, material);
        Rect c = batch.Clip;
        painter.Gpu.Clip((int)MathF.Floor(c.X), (int)MathF.Floor(c.Y), (int)MathF.Ceiling(c.Width), (int)MathF.Ceiling(c.Height));
        painter.Draw(new DrawCall { Program = program, Shape = shape, Count = batch.Triangles.Length, State = material.State });
        painter.Gpu.Clip(0, 0, 0, 0);
    }
}
