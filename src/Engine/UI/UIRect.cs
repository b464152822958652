namespace LastCamp.Engine;

/// <summary>
/// The rectangle of an interface node. Its corners hang on anchors, shares of the parent's rectangle; size and offset are
/// added to them. The node stands at the pivot, so scaling and turning the node happen around it.
/// </summary>
public sealed class UIRect : Component
{
    /// <summary>The pivot that widgets and children were last laid out for.</summary>
    V2 arrangedPivot;

    public V2 AnchorMin
    {
        get;
        set => Change(ref field, value);
    } = new(0.5f, 0.5f);

    public V2 AnchorMax
    {
        get;
        set => Change(ref field, value);
    } = new(0.5f, 0.5f);

    public V2 Pivot
    {
        get;
        set => Change(ref field, value);
    } = new(0.5f, 0.5f);

    /// <summary>From the anchors to the pivot.</summary>
    public V2 Offset
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>What the rectangle is larger than the space between its anchors.</summary>
    public V2 Size
    {
        get;
        set => Change(ref field, value);
    } = new(100, 100);

    /// <summary>The size it really has, after layout.</summary>
    public V2 Extent { get; private set; }

    /// <summary>Its lower left corner, seen from the node.</summary>
    public V2 Corner => new(-Pivot.X * Extent.X, -Pivot.Y * Extent.Y);

    /// <summary>Where the pivot lies, seen from the parent. Unlike the node's own place, setting this outlasts the next layout.</summary>
    public V2 Place
    {
        get
        {
            UI.Rebuild(this);
            return new V2(Node.LocalPosition.X, Node.LocalPosition.Y);
        }
        set
        {
            V2 step = value - Place;
            Offset += step;
        }
    }

    /// <summary>The upright rectangle that it covers in the world.</summary>
    public Rect Bounds
    {
        get
        {
            UI.Rebuild(this);
            V3 a = Node.ToWorld(new V3(Corner, 0)), b = Node.ToWorld(new V3(Corner + Extent, 0));
            return new Rect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Abs(b.X - a.X), MathF.Abs(b.Y - a.Y));
        }
    }

    internal bool Waiting { get; set; }

    /// <summary>Sizes set by code that knows only the result: the anchors' space is taken off.</summary>
    public void SetExtent(V2 extent)
    {
        V2 parent = ParentExtent;
        Size = new V2(
            extent.X - parent.X * (AnchorMax.X - AnchorMin.X),
            extent.Y - parent.Y * (AnchorMax.Y - AnchorMin.Y));
    }

    /// <summary>The corners in the world, for canvases on the screen in pixels: lower left, upper left, upper right, lower right.</summary>
    public void Corners(V3[] four)
    {
        UI.Rebuild(this);
        V2 a = Corner, b = a + Extent;
        four[0] = Node.ToWorld(new V3(a.X, a.Y, 0));
        four[1] = Node.ToWorld(new V3(a.X, b.Y, 0));
        four[2] = Node.ToWorld(new V3(b.X, b.Y, 0));
        four[3] = Node.ToWorld(new V3(b.X, a.Y, 0));
    }

    /// <summary>The point of this rectangle's plane that is seen at a screen point.</summary>
    public bool ToPlane(V2 screen, Camera? camera, out V3 world)
    {
        if (!camera)
        {
            world = new V3(screen.X, screen.Y, 0);
            return true;
        }
        Ray ray = camera.RayAt(screen);
        V3 normal = Node.Forward;
        float along = SimMath.Dot(ray.Direction, normal);
        float away = along == 0 ? -1 : SimMath.Dot(Node.Position - ray.Origin, normal) / along;
        world = ray.Origin + ray.Direction * MathF.Max(away, 0);
        return away >= 0;
    }

    /// <summary>A screen point seen from the node.</summary>
    public V2 ToLocal(V2 screen, Camera? camera = null)
    {
        ToPlane(screen, camera, out V3 world);
        V3 own = Node.ToLocal(world);
        return new V2(own.X, own.Y);
    }

    public bool Contains(V2 screen, Camera? camera = null)
    {
        V2 p = ToLocal(screen, camera) - Corner;
        return p.X >= 0 && p.Y >= 0 && p.X <= Extent.X && p.Y <= Extent.Y;
    }

    protected override void OnCreate() => Ask();

    // It was laid out meanwhile, too; anew it would lose the place that code gave to its node while it was off.
    protected override void OnActivate() => TellGroup();

    protected override void OnDeactivate() => TellGroup();

    protected internal override bool FollowsNode => true;
    protected internal override void OnNodeChanged() => Ask();

    V2 ParentExtent => Node.Parent && Node.Parent.Get<UIRect>() is { } p ? p.Extent : default;

    void Change(ref V2 field, V2 value)
    {
        if (field == value)
            return;
        field = value;
        Ask();
    }

    void Ask()
    {
        if (Waiting || Node is null)
            return;
        Waiting = true;
        Peer.Current.Get<UISystem>().Waiting.Add(this);
    }

    /// <summary>Works out size and place; what hangs below follows when the size changed.</summary>
    internal void Arrange()
    {
        Waiting = false;
        if (Gone(this) || Node.Get<Canvas>())
            return;
        V2 parentExtent = default, parentCorner = default;
        if (Node.Parent && Node.Parent.Get<UIRect>() is { } parent)
            (parentExtent, parentCorner) = (parent.Extent, parent.Corner);
        V2 space = parentExtent * (AnchorMax - AnchorMin);
        V2 size = space + Size;
        V2 pivot = parentCorner + parentExtent * AnchorMin + space * Pivot + Offset;
        V3 place = new(pivot.X, pivot.Y, Node.LocalPosition.Z);
        if (Node.LocalPosition != place)
            Node.LocalPosition = place;
        Resize(size);
    }

    internal void Resize(V2 size)
    {
        if (size == Extent && Pivot == arrangedPivot)
            return;
        (Extent, arrangedPivot) = (size, Pivot);
        foreach (Component c in Node.Components)
        {
            if (c is UIComponent own)
                own.OnResized();
        }
        foreach (Node child in Node.Children)
            child.Get<UIRect>()?.Arrange();
        Node.Get<LayoutGroup>()?.Ask();
        TellGroup();
    }

    void TellGroup()
    {
        if (!Gone(Node.Parent))
            Node.Parent.Get<LayoutGroup>()?.Ask();
    }
}
