using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>The triangles of a whole canvas, in as few orders as its pictures allow.</summary>
sealed class CanvasPicture
{
    const int MostCorners = 60000;

    readonly List<FlatVertex> corners = [];
    readonly List<ushort> triangles = [];
    readonly List<Batch> batches = [];

    /// <summary>Plain shapes take their white from the letters' picture, so that plates and texts need no order each.</summary>
    Texture? letters;

    internal void Clear()
    {
        letters = Peer.Current.Find<Glyphs>()?.Page;
        corners.Clear();
        triangles.Clear();
        batches.Clear();
    }

    internal void Add(Graphic g, Canvas canvas, float alpha, Rect clip)
    {
        MeshSink shape = g.Shape(canvas.Scale);
        if (shape.Triangles.Count == 0)
            return;
        M4 place = g.Node.World;
        if (canvas.Mode == CanvasMode.World)
            place = SimMath.Mul(place, canvas.Node.World.Inverse());
        else if (g.StandsOnPixels)
            (place.M41, place.M42) = (MathF.Round(place.M41), MathF.Round(place.M42));
        Rgba wash = Rgba.From(g.Wash with { A = g.Wash.A * alpha });
        int at = 0;
        foreach (MeshSink.Part part in shape.Parts)
        {
            int firstCorner = part.FirstCorner, cornerCount = part.CornerCount;
            bool isPlain = part.Picture is null && g.Material is null;
            Open(isPlain ? letters : part.Picture, g.Material, clip, cornerCount);
            int shift = corners.Count - batches[^1].FirstCorner - firstCorner;
            for (int i = firstCorner; i < firstCorner + cornerCount; i++)
            {
                FlatVertex v = shape.Corners[i];
                V3 p = place.Point(new V3(v.Position.X, v.Position.Y, 0));
                corners.Add(v with { Position = new V2(p.X, p.Y), UV = isPlain ? default : v.UV, Color = Times(v.Color, wash) });
            }
            for (int end = at + part.TriangleCount; at < end; at++)
                triangles.Add((ushort)(shape.Triangles[at] + shift));
            Batch last = batches[^1];
            batches[^1] = last with { CornerCount = corners.Count - last.FirstCorner, TriangleCount = triangles.Count - last.FirstTriangle };
        }
    }

    internal void Draw(FlatPainter painter, M4? world)
    {
        foreach (Batch b in batches)
        {
            painter.Draw(new FlatBatch
            {
                Corners = CollectionsMarshal.AsSpan(corners).Slice(b.FirstCorner, b.CornerCount),
                Triangles = CollectionsMarshal.AsSpan(triangles).Slice(b.FirstTriangle, b.TriangleCount),
                Picture = b.Picture,
                Material = b.Material,
                Clip = b.Clip,
                World = world,
            });
        }
    }

    static Rgba Times(Rgba a, Rgba b) =>
        b == Rgba.White ? a : new Rgba((byte)(a.R * b.R / 255), (byte)(a.G * b.G / 255), (byte)(a.B * b.B / 255), (byte)(a.A * b.A / 255));

    void Open(Texture? picture, Material? material, Rect clip, int more)
    {
        if (batches.Count > 0)
        {
            Batch last = batches[^1];
            if (ReferenceEquals(last.Picture, picture) && ReferenceEquals(last.Material, material) && last.Clip == clip && last.CornerCount + more < MostCorners)
                return;
        }
        batches.Add(new Batch(picture, material, clip, corners.Count, 0, triangles.Count, 0));
    }

    readonly record struct Batch(Texture? Picture, Material? Material, Rect Clip, int FirstCorner, int CornerCount, int FirstTriangle, int TriangleCount);
}
