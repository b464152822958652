namespace LastCamp.Engine;

/// <summary>Draws a peer's cameras in the rendering phase. Without a graphics device it does nothing.</summary>
public sealed class Drawing : IDisposable
{
    readonly Dictionary<Camera, CameraPicture> pictures = [];
    readonly List<Camera> order = [];
    readonly List<Camera> gone = [];
    readonly List<(Camera Camera, Mesh Mesh, M4 At, Material Material)> once = [];
    Painter? painter;
    FlatPainter? flat;

    public Drawing()
    {
        if (!Peer.Current.Headless)
            Peer.Current.Frame.AppendEngine(Phase.Rendering, Run);
    }

    /// <summary>Passes that every camera gets, in the order of this list.</summary>
    public List<Feature> Features { get; } = [];

    /// <summary>What draws; without one nothing is.</summary>
    public IGpu? Gpu
    {
        get;
        set
        {
            Drop();
            field = value;
            Stages.Gpu = value;
            if (value is null)
                return;
            painter = new Painter(value, Peer.Current.Get<ShaderLibrary>());
            BoneBuffer = value.Buffer("bones", BufferUse.List);
            painter.Global(Ids.Bones, BoneBuffer);
        }
    }

    /// <summary>Around all cameras of a frame. Who moves something for show puts it back at the end.</summary>
    public event Action? FrameBegins, FrameEnds;

    /// <summary>Draws over the finished picture, at window size: widgets and texts.</summary>
    public event Action<FlatPainter>? Overlay;

    /// <summary>How long each stage takes, for measurements.</summary>
    public Stages Stages { get; } = new();

    /// <summary>Orders and triangles of the last frame.</summary>
    public int Draws => painter?.Draws ?? 0;
    public long Triangles => painter?.Triangles ?? 0;

    /// <summary>The world is not drawn for now, widgets are; for frames that nobody sees.</summary>
    public bool Paused { get; set; }

    internal List<(Camera Camera, Mesh Mesh, M4 At, Material Material)> JustOnce => once;

    internal Tier TierNow { get; private set; } = Tier.Of(0);
    internal BoneRows Bones { get; } = new();
    internal GpuBuffer BoneBuffer { get; private set; } = null!;

    /// <summary>Draws a mesh for one camera in its next picture only, in its transparent part.</summary>
    public void Once(Camera camera, Mesh mesh, in M4 at, Material material, int layer)
    {
        if ((camera.Mask >> layer & 1) != 0 && painter is not null)
            once.Add((camera, mesh, at, material));
    }

    /// <summary>What the window shows now.</summary>
    public Texture Screenshot()
    {
        V2 size = App.ScreenSize;
        return Read(null, (int)size.X, (int)size.Y);
    }

    internal Texture Copy(RenderTexture picture) => Read(picture, picture.Width, picture.Height);

    internal void Warm(Shader shader, bool depthOnly)
    {
        Variant variant = depthOnly ? Variant.DepthOnly : Variant.None;
        painter?.Program(shader, variant);
        painter?.Program(shader, variant | Variant.Skinned);
    }

    internal void Free(DrawnMesh mesh)
    {
        if (Gpu is not null)
            mesh.Free(Gpu);
    }

    internal void Free(GpuPicture picture) => Gpu?.Free(picture);

    Texture Read(RenderTexture? picture, int width, int height)
    {
        var points = new Rgba[width * height];
        if (painter is not null)
            painter.Gpu.Read(picture is null ? null : painter.Picture(picture), width, height, points);
        for (int i = 0; i < points.Length; i++)
            points[i] = points[i] with { A = 255 };
        return Texture.Of(width, height, points);
    }

    void Run()
    {
        FrameBegins?.Invoke();
        if (painter is null)
            TellCameras();
        else
            DrawAll(painter);
        FrameEnds?.Invoke();
    }

    void DrawAll(Painter painter)
    {
        int level = Quality.Level;
        if (!ReferenceEquals(TierNow, tiers[level]))
            TierNow = tiers[level];
        painter.BeginFrame(level);
        DrawnScene scene = Peer.Current.Get<DrawnScene>();
        scene.Update(Time.FrameCount, Time.Delta);
        Order();
        foreach (Camera camera in order)
        {
            if (Paused)
                break;
            camera.TellBegin();
            if (!pictures.TryGetValue(camera, out CameraPicture? picture))
                pictures[camera] = picture = new CameraPicture(this, painter, scene);
            V2 size = camera.Target is { } t ? new V2(t.Width, t.Height) : App.ScreenSize;
            picture.Draw(camera, (int)size.X, (int)size.Y);
        }
        once.Clear();
        if (Overlay is not null)
            DrawOverlay();
        DropUnused();
    }

    readonly Tier[] tiers = [Tier.Of(0), Tier.Of(1), Tier.Of(2), Tier.Of(3)];

    void DrawOverlay()
    {
        V2 size = App.ScreenSize;
        painter!.Gpu.Aim(null, null);
        painter.Gpu.Area(0, 0, (int)size.X, (int)size.Y);
        flat ??= new FlatPainter(painter);
        flat.Begin(size, M4.Identity);
        Overlay?.Invoke(flat);
    }

    void TellCameras()
    {
        Order();
        foreach (Camera camera in order)
            camera.TellBegin();
    }

    void Order()
    {
        order.Clear();
        foreach (Camera c in Peer.Current.Get<CameraHooks>().Running)
        {
            if (c.Kind != CameraKind.Base)
                continue;
            int place = order.Count;
            while (place > 0 && order[place - 1].Depth > c.Depth)
                place--;
            order.Insert(place, c);
        }
    }

    void DropUnused()
    {
        if (Time.FrameCount % 300 != 0)
            return;
        foreach ((Camera camera, CameraPicture picture) in pictures)
        {
            if (EngineObject.Gone(camera) || Time.FrameCount - picture.LastFrame > 300)
                gone.Add(camera);
        }
        foreach (Camera camera in gone)
        {
            pictures[camera].Free();
            pictures.Remove(camera);
        }
        gone.Clear();
    }

    void Drop()
    {
        foreach (CameraPicture picture in pictures.Values)
            picture.Free();
        pictures.Clear();
        painter?.Dispose();
        painter = null;
        flat = null;
    }

    public void Dispose() => Drop();
}
