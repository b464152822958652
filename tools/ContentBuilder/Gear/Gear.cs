namespace LastCamp.ContentBuilder;

/// <summary>A thing that players carry, wear or open, drawn at one level of detail: a body, and what moves on it by itself.</summary>
sealed class Gear(int seed, int detail)
{
    readonly List<(string Name, V3 At, Sketch Sketch)> pieces = [];
    readonly Dictionary<string, V3> places = [];

    internal Sketch Body { get; } = new(seed, detail);

    /// <summary>What stands on nodes of its own, each drawn around the point about which it turns.</summary>
    internal IReadOnlyList<(string Name, V3 At, Sketch Sketch)> Pieces => pieces;

    /// <summary>Points that others look for: where a sight sits, where bullets leave.</summary>
    internal V3 PlaceOf(string name) => places[name];

    internal int Triangles => Body.TriangleCount + pieces.Sum(p => p.Sketch.TriangleCount);

    internal Sketch Piece(string name, V3 at)
    {
        var sketch = new Sketch(seed + pieces.Count + 1, detail);
        pieces.Add((name, at, sketch));
        return sketch;
    }

    internal void Place(string name, float x, float y, float z) => places[name] = new V3(x, y, z) / 100;
}
