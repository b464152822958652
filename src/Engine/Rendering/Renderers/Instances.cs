namespace LastCamp.Engine;

/// <summary>Draws one mesh at many places, without a node for each.</summary>
public sealed class Instances : Renderer
{
    M4[] places = [];
    Box bounds;

    public Mesh? Mesh { get; private set; }

    public int Count { get; private set; }

    internal ReadOnlySpan<M4> Places => places.AsSpan(0, Count);

    internal override Mesh? Shape => Mesh;

    /// <summary>Round all copies.</summary>
    public override Box Bounds => bounds;

    public void Set(Mesh mesh, Material material, ReadOnlySpan<M4> at) => Set(mesh, [material], at);

    /// <summary>With a material for each part of the mesh.</summary>
    public void Set(Mesh mesh, Material?[] materials, ReadOnlySpan<M4> at)
    {
        (Mesh, Shared) = (mesh, materials);
        Move(at);
    }

    /// <summary>Moves all copies elsewhere, however many there are then.</summary>
    public void Move(ReadOnlySpan<M4> at)
    {
        if (places.Length < at.Length)
            places = new M4[Math.Max(at.Length, places.Length * 2)];
        at.CopyTo(places);
        Count = at.Length;
        Box own = Mesh?.Bounds ?? default;
        float reach = SimMath.Length(own.Half) + SimMath.Length(own.Center);
        V3 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (M4 m in at)
        {
            V3 half = new(reach * SimMath.Length(new V3(m.M11, m.M12, m.M13)));
            min = V3.Min(min, m.Translation - half);
            max = V3.Max(max, m.Translation + half);
        }
        bounds = at.Length == 0 ? default : Box.Between(min, max);
        Moved = true;
    }
}
