namespace LastCamp.Engine;

/// <summary>
/// Finds what lies wholly behind the big solid things of a map, in the same frame in which it would be drawn. It only saves drawing: rules must
/// never ask it, or a battle would go by where somebody looks.
/// </summary>
public sealed class Hiding
{
    /// <summary>What fills less of the picture's height hides next to nothing.</summary>
    const float Smallest = 0.06f;

    /// <summary>Half of the room that a body takes up round its hips, whatever it does.</summary>
    static readonly V3 Body = new(0.55f, 1, 0.55f);

    /// <summary>One box round a slanting shadow would be far too big.</summary>
    const int ShadowPieces = 4;

    /// <summary>Lower than this, the sun's shadows have no end.</summary>
    const float LowestSun = 0.05f;

    readonly BoxScreen screen = new();
    readonly Viewpoint own = new();
    readonly OccluderList occluders = Peer.Current.Get<OccluderList>();
    V3 toSun;
    float ground;

    /// <summary>Looks through a camera, for questions about where things will be soon.</summary>
    /// <param name="leeway">How far the camera may move until then, in metres.</param>
    public void Look(Camera camera, float leeway = 0)
    {
        own.Look(camera, camera.Size, Tier.Of(Quality.Level));
        Look(own, Daylight.ToSun, leeway);
    }

    /// <summary>Whether some of a thing lies within the picture, hidden or not.</summary>
    public bool Shows(in Box box) => own.Frustum.Sees(box);

    /// <summary>Whether a thing and all of its shadow are out of sight. What lies outside the picture is not: one turns round quickly.</summary>
    public bool HidesWhole(in Box box) => Hides(box) && HidesShadow(box, beyond: false);

    internal void Look(Viewpoint view, V3 toSun, float leeway = 0)
    {
        (this.toSun, ground) = (toSun, Peer.Current.Get<DrawnScene>().Terrain is { Terrain: { } terrain } shown ? shown.Node.Position.Y + terrain.Low : float.NegativeInfinity);
        screen.Begin(view.ToClip);
        if (!Quality.Hiding)
            return;
        foreach (Occluders those in occluders.Running)
        {
            foreach ((M4 at, Box around) in those.Placed)
            {
                if (around.Half.Y * 2 * view.Height > Smallest * view.DistanceTo(around) && view.Frustum.Sees(around))
                    Add(at, leeway);
            }
        }
    }

    internal bool Hides(in DrawnScene.Item item) =>
        !screen.IsEmpty && item.Owner is MeshRenderer or SkinnedRenderer or Instances && item.Owner.OccludeWhileMoving && screen.Hides(Outline(item));

    /// <summary>Whether all that a thing shades, down to the lowest ground, is out of sight, and the thing itself as well.</summary>
    internal bool HidesShadow(in DrawnScene.Item item) => !screen.IsEmpty && HidesShadow(Outline(item), beyond: true);

    // The renderer's own box has room for outstretched arms on all sides; hardly a wall is wide enough for that.
    static Box Outline(in DrawnScene.Item item) =>
        item.Owner is SkinnedRenderer { Root: { } hips } ? new Box(hips.Position, Body) : item.Bounds;

    internal bool Hides(in Box box) => !screen.IsEmpty && screen.Hides(box);

    bool HidesShadow(in Box box, bool beyond)
    {
        if (toSun.Y < LowestSun || !float.IsFinite(ground) || !screen.Hides(box, beyond))
            return false;
        V3 way = toSun * (-MathF.Max(0, box.Max.Y - ground) / toSun.Y);
        for (int i = 0; i < ShadowPieces; i++)
        {
            V3 a = box.Center + way * ((float)i / ShadowPieces), b = box.Center + way * ((i + 1f) / ShadowPieces);
            V3 min = V3.Min(a, b) - box.Half, max = V3.Max(a, b) + box.Half;
            min.Y = MathF.Max(min.Y, ground);
            if (max.Y > ground && !screen.Hides(Box.Between(min, max), beyond))
                return false;
        }
        return true;
    }

    // What hides a thing from one point hides it from all within a leeway if it still does so when it is thinner by that much on each side.
    void Add(M4 at, float leeway)
    {
        if (leeway > 0)
        {
            V3 half = new(SimMath.Length(at.Direction(V3.UnitX)), SimMath.Length(at.Direction(V3.UnitY)), SimMath.Length(at.Direction(V3.UnitZ)));
            V3 left = half - new V3(leeway);
            if (MathF.Min(left.X, MathF.Min(left.Y, left.Z)) <= 0)
                return;
            at = M4.Place(default, Q.Identity, left / half) * at;
        }
        screen.Add(at);
    }
}
