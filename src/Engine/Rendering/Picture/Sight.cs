using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>Which things a shadow map holds.</summary>
enum Casters
{
    All,
    Still,
    Moving,
}

/// <summary>Picks what a camera has to draw, for its picture and for its shadows: by layer, distance, frustum, what hides it, and level of detail.</summary>
sealed class Sight(Painter painter, Hiding? hiding = null)
{
    /// <summary>What fills less of the screen's height is left out of the picture; shadows need more.</summary>
    const float Speck = 0.004f, ShadowSpeck = 0.015f;

    /// <summary>From the middle of a tree to the corner of the box round it, in metres at most. Pieces of a map are larger.</summary>
    const float LargestTree = 12;

    /// <summary>What grows on walls hides only when it is that near, in metres: nothing of it stands between the eye and whom it follows.</summary>
    const float OnWalls = 1.5f;

    readonly DrawnScene scene = Peer.Current.Get<DrawnScene>();
    readonly List<Renderer> seen = [];

    internal Viewpoint View { get; } = new();

    /// <summary>The renderers in the picture.</summary>
    internal ReadOnlySpan<Renderer> Seen => CollectionsMarshal.AsSpan(seen);

    /// <summary>Something in the picture is half there: between two levels of detail, or making room for whom the camera follows.</summary>
    internal bool Mixes { get; private set; }

    internal int StillVersion => scene.StillVersion;

    internal void Collect(DrawList into)
    {
        into.Clear();
        seen.Clear();
        Mixes = false;
        Frustum frustum = View.Frustum;
        foreach (ref readonly DrawnScene.Item item in scene.Items)
        {
            Renderer r = item.Owner;
            if (r.Lod?.IsReplaced(View, painter.Tier) == true)
                continue;
            if (!frustum.Sees(item.Bounds) || r.Shadows == Shadows.Only || IsSpeck(item) || !IsInReach(item) || hiding?.Hides(item) == true || !ShowsLevel(r, out float fade))
                continue;
            seen.Add(r);
            Add(into, item, frustum, fade, asShadow: false);
        }
    }

    /// <summary>What throws a shadow into a map; things below a size in metres would leave no mark there.</summary>
    internal void CollectShadows(DrawList into, in Frustum frustum, V3 toSun, Casters casters, float smallest)
    {
        into.Clear();
        // A map of what stands still serves for many frames, wherever the camera turns.
        Frustum shading = casters == Casters.Still ? frustum : View.Frustum.OpenTo(toSun);
        foreach (ref readonly DrawnScene.Item item in scene.Items)
        {
            Renderer r = item.Owner;
            if (SimMath.Largest(item.Bounds.Half) * 2 < smallest || r.Lod?.IsReplaced(View, painter.Tier) == true || !frustum.Sees(item.Bounds) || !shading.Sees(item.Bounds))
                continue;
            if (r.Shadows == Shadows.Off || (casters != Casters.Still && IsBelow(ShadowSpeck, item)))
                continue;
            if ((casters != Casters.All && r.Node.Static != (casters == Casters.Still)) || !IsInReach(item))
                continue;
            if ((casters == Casters.Still || hiding?.HidesShadow(item) != true) && ThrowsLevel(r, casters, out float fade))
                Add(into, item, frustum, fade, asShadow: true);
        }
    }

    /// <summary>Adds the parts of one renderer whose queues fit, or a single part, wherever it stands.</summary>
    internal void AddParts(DrawList into, Renderer r, int minQueue, int maxQueue, int part = -1)
    {
        foreach (DrawKind kind in scene.KindsOf(r))
        {
            if (kind.Material.Queue >= minQueue && kind.Material.Queue <= maxQueue && (part < 0 || kind.Part == part))
                into.Add(kind, Posed(new ModelInstance(r.Node.World), r), SimMath.Distance(r.Node.Position, View.Eye), r.Overrides);
        }
    }

    // Groups with levels of detail know themselves when to vanish.
    bool IsSpeck(in DrawnScene.Item item) => item.Owner is MeshRenderer { Lod: null } && IsBelow(Speck, item);

    bool IsBelow(float share, in DrawnScene.Item item) => item.Bounds.Half.Length() * 2 * View.Zoom < share * V3.Distance(item.Bounds.Center, View.Eye);

    bool IsInReach(in DrawnScene.Item item)
    {
        int layer = item.Owner.Node.Layer;
        // Groups with levels of detail come and go softly, so they mind their layer's end themselves.
        float limit = item.Owner.Lod is null ? View.Camera.LayerDistance[layer] : 0;
        return !item.Owner.ForcedOff && View.Sees(layer) && (limit <= 0 || View.DistanceTo(item.Bounds) <= limit);
    }

    bool ShowsLevel(Renderer r, out float fade)
    {
        fade = 0;
        if (r.Lod is not { } group)
            return true;
        group.Choose(View, painter.Tier);
        return group.Shows(r, out fade);
    }

    // A map of what stands still serves for many frames, so it always has the coarsest level: another choice would show when it is renewed.
    bool ThrowsLevel(Renderer r, Casters casters, out float fade)
    {
        fade = 0;
        if (r.Lod is not { } group)
            return true;
        group.Choose(View, painter.Tier);
        int last = group.Levels.Length - 1;
        // The things of a neighbourhood throw their own shadows.
        if (group.Chosen == 0 && group.IsNeighbourhood)
            return false;
        return casters == Casters.Still ? group.Chosen <= last && r.ServesLevel(last) : group.Shows(r, out fade, coarser: casters == Casters.All ? 0 : 1);
    }

    /// <summary>
    /// Tells the shader of leaves how far it must leave them out, so that they don't hide whom the camera follows. Where he or the eye is
    /// among those of a tree, all go.
    /// </summary>
    float Clearing(in DrawnScene.Item item, ReadOnlySpan<DrawKind> parts)
    {
        float reach = View.Camera.Clearing;
        if (reach <= 0 || item.Owner is not MeshRenderer { Node.Static: true } || parts is not [.., { Material.State.Cull: Cull.Off }] || View.DistanceTo(item.Bounds) > reach)
            return 0;
        if (IsPiece(item))
            return 1 + MathF.Min(reach, OnWalls);
        float within = SimMath.Clamp01(MathF.Max(Within(item.Bounds, View.Eye), Within(item.Bounds, View.Eye + View.Forward * reach)));
        return 1 + reach + within * within * LargestTree * 2;
    }

    /// <summary>Larger than any tree: a piece of the map, whose leaves grow on walls.</summary>
    static bool IsPiece(in DrawnScene.Item item) => SimMath.Length(item.Bounds.Half) > LargestTree;

    /// <summary>How many metres inside of a box a place is, seen from above; below 0 it is outside.</summary>
    static float Within(in Box box, V3 at)
    {
        V3 left = box.Half - V3.Abs(at - box.Center);
        return left.Y < 0 ? left.Y : MathF.Min(left.X, left.Z);
    }

    void Add(DrawList into, in DrawnScene.Item item, in Frustum frustum, float fade, bool asShadow)
    {
        Renderer r = item.Owner;
        ReadOnlySpan<DrawKind> parts = asShadow ? scene.ShadowKindsOf(r) : scene.KindsOf(r);
        if (!asShadow && Clearing(item, parts) is > 0 and var clearing)
            fade = clearing;
        Mixes |= !asShadow && fade != 0;
        // Walls hold no leaves, and fill the picture.
        bool mixesWalls = fade <= 1 || !IsPiece(item);
        foreach (DrawKind kind in parts)
        {
            if (asShadow && !kind.ThrowsShadow)
                continue;
            if (r is Instances many)
            {
                AddCopies(into, kind, many, frustum);
                continue;
            }
            bool mixes = fade != 0 && (mixesWalls || kind.Material.State.Cull == Cull.Off);
            into.Add(mixes ? scene.Mixed(kind) : kind, Posed(item.Copy with { Extra = new V4(fade, 0, 0, 0) }, r), SimMath.Distance(item.Bounds.Center, View.Eye), r.Overrides);
        }
    }

    void AddCopies(DrawList into, DrawKind kind, Instances many, in Frustum frustum)
    {
        Box own = kind.Mesh.Bounds;
        float reach = SimMath.Length(own.Half);
        foreach (ref readonly M4 at in many.Places)
        {
            var box = new Box(at.Point(own.Center), new V3(reach * SimMath.Length(new V3(at.M11, at.M12, at.M13))));
            if (frustum.Sees(box))
                into.Add(kind, new ModelInstance(at), SimMath.Distance(box.Center, View.Eye), many.Overrides);
        }
    }

    ModelInstance Posed(ModelInstance copy, Renderer r)
    {
        if (r is SkinnedRenderer skinned)
            copy.Extra.Y = painter.Bones.Start(skinned, Time.FrameCount);
        return copy;
    }
}
