namespace LastCamp.Engine;

/// <summary>Draws one mesh at many places, without a node for each.</summary>
public sealed class Instances : Renderer
{
    M4[] places = [];

    public Mesh? Mesh { get; private set; }

    public int Count { get; private set; }

    internal ReadOnlySpan<M4> Places => places.AsSpan(0, Count);

    public void Set(Mesh mesh, Material material, ReadOnlySpan<M4> at)
    {
        Mesh = mesh;
        Shared = [material];
        if (places.Length < at.Length)
            places = new M4[Math.Max(at.Length, places.Length * 2)];
        at.CopyTo(places);
        Count = at.Length;
    }
}
