namespace LastCamp.Engine;

/// <summary>Draws a peer's cameras in the rendering phase, and the widgets over them. Without a graphics device it does nothing.</summary>
public sealed class Drawing : IDisposable
{
    /// <summary>A camera that has not drawn for so many frames gives its pictures back.</summary>
    const int Idle = 3000;

    readonly Dictionary<Camera, CameraPicture> pictures = [];
    readonly List<Camera> order = [];
    readonly List<(Camera Camera, Mesh Mesh, M4 At, Material Material)> passing = new(64);
    Painter? painter;
    Scenery? scenery;
    FlatPainter? flat;
    Tier? widgetsWarmedFor;

    public Drawing()
    {
        if (!Peer.Current.Headless)
            Peer.Current.Frame.AppendEngine(Phase.Rendering, Run);
    }

    /// <summary>Around all cameras of a frame. Who moves something for show puts it back at the end.</summary>
    public event Action? FrameBegins, FrameEnds;

    /// <summary>Draws over the finished picture, at window size: widgets and texts.</summary>
    public event Action<FlatPainter>? Overlay;

    /// <summary>Passes that every camera gets, in the order of this list.</summary>
    public List<Feature> Features { get; } = [];

    /// <summary>What draws; without one nothing is.</summary>
    public IGpu? Gpu
    {
        get;
        set
        {
            Guest?.Gpu = value;
            Dispose();
            Stages.Gpu = field = value;
            if (value is null)
                return;
            painter = new Painter(value, Peer.Current.Get<ShaderLibrary>());
            scenery = new Scenery(painter);
            flat = new FlatPainter(painter);
        }
    }

    /// <summary>The drawing of another program that uses the same device.</summary>
    public Drawing? Guest { get; set; }

    /// <summary>The guest's world is seen in place of this one, under the widgets of this program.</summary>
    public bool ShowsGuest { get; set; }

    /// <summary>How long each stage takes, for measurements.</summary>
    public Stages Stages { get; } = new();

    /// <summary>Orders and triangles of the last frame.</summary>
    public int Draws => painter?.Draws ?? 0;
    public long Triangles => painter?.Triangles ?? 0;

    /// <summary>The world is not drawn for now, widgets are; for frames that nobody sees.</summary>
    public bool Paused { get; set; }

    internal WarmUp WarmUp => field ??= new WarmUp(Peer.Current.Get<ShaderLibrary>());

    /// <summary>Draws a mesh for one camera in its next picture only, in its transparent part.</summary>
    public void Once(Camera camera, Mesh mesh, in M4 at, Material material, int layer)
    {
        if ((camera.Mask >> layer & 1) != 0 && painter is not null)
            passing.Add((camera, mesh, at, material));
    }

    /// <summary>What the window shows now.</summary>
    public Texture Screenshot() => Read(null, App.ScreenSize);

    public void Dispose()
    {
        foreach (CameraPicture picture in pictures.Values)
            picture.Free();
        pictures.Clear();
        scenery?.Free();
        painter?.Dispose();
        (painter, scenery, flat, widgetsWarmedFor) = (null, null, null, null);
    }

    internal Texture Copy(RenderTexture picture) => Read(picture, picture.Size);

    internal void Warm(Shader shader, bool depthOnly)
    {
        if (painter is null)
            return;
        painter.Use(Tier.Of(Quality.Level));
        painter.Program(shader, depthOnly ? Variant.DepthOnly : Variant.None);
    }

    /// <summary>Brings a mesh to the graphics card while it loads, even if it then waits in a pool.</summary>
    internal void Send(Mesh mesh) => painter?.Mesh(mesh);

    internal void AddPassing(DrawList into, Viewpoint view)
    {
        foreach ((Camera camera, Mesh mesh, M4 at, Material material) in passing)
        {
            if (camera == view.Camera)
                Peer.Current.Get<DrawnScene>().AddLoose(into, mesh, at, material, SimMath.Distance(at.Point(mesh.Bounds.Center), view.Eye));
        }
    }

    internal void Free(DrawnMesh mesh)
    {
        if (painter is not null)
            mesh.Free(painter.Gpu);
    }

    internal void Free(GpuPicture picture) => painter?.Gpu.Free(picture);

    Texture Read(RenderTexture? picture, V2 size)
    {
        int width = (int)size.X, height = (int)size.Y;
        var points = new Rgba[width * height];
        painter?.Gpu.Read(picture is null ? null : painter.Picture(picture), width, height, points);
        for (int i = 0; i < points.Length; i++)
            points[i] = points[i] with { A = 255 };
        return Texture.Of(width, height, points);
    }

    void Run()
    {
        Stages.Begin("scene");
        FrameBegins?.Invoke();
        SortCameras();
        if (painter is null)
            order.ForEach(static camera => camera.TellBegin());
        else
            Draw(painter);
        FrameEnds?.Invoke();
        Stages.End();
    }

    void Draw(Painter painter)
    {
        painter.BeginFrame(Tier.Of(Quality.Level));
        Peer.Current.Get<DrawnScene>().Update(painter);
        if (!Paused && !ShowsGuest)
            DrawCameras(painter);
        passing.Clear();
        Stages.Begin("widgets");
        DrawWidgets(painter);
        DropIdlePictures();
    }

    void DrawCameras(Painter painter)
    {
        if (!order.Exists(static camera => camera.Target is null))
        {
            painter.Aim(null);
            painter.Gpu.Clear(V4.UnitW, depth: false);
        }
        foreach (Camera camera in order)
        {
            camera.TellBegin();
            if (!pictures.TryGetValue(camera, out CameraPicture? picture))
                pictures[camera] = picture = new CameraPicture(camera, this, painter, scenery!);
            picture.Draw();
        }
    }

    void DrawWidgets(Painter painter)
    {
        if (Overlay is null)
            return;
        painter.Aim(null);
        flat!.Begin(App.ScreenSize, Camera.Main is { } main && pictures.TryGetValue(main, out CameraPicture? world) ? world.ToClip : M4.Identity);
        if (widgetsWarmedFor != painter.Tier)
            WarmUp.DrawWidgets(flat);
        widgetsWarmedFor = painter.Tier;
        Overlay(flat);
    }

    void SortCameras()
    {
        order.Clear();
        foreach (Camera camera in Peer.Current.Get<CameraHooks>().Running)
        {
            if (camera.Kind != CameraKind.Base || (camera.Target is { } target && !target))
                continue;
            int place = order.Count;
            while (place > 0 && order[place - 1].Depth > camera.Depth)
                place--;
            order.Insert(place, camera);
        }
    }

    void DropIdlePictures()
    {
        foreach ((Camera camera, CameraPicture picture) in pictures)
        {
            if (!EngineObject.Gone(camera) && (camera.Running || Time.FrameCount - picture.LastFrame < Idle))
                continue;
            picture.Free();
            pictures.Remove(camera);
        }
    }
}
