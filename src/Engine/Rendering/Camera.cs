namespace LastCamp.Engine;

public enum CameraKind
{
    Base,

    /// <summary>Drawn on top of a base camera that lists it.</summary>
    Overlay,
}

/// <summary>Looks along its node's forward axis. None is the main one on a headless program.</summary>
public sealed class Camera : Component
{
    public float Fov = 60, Near = 0.1f, Far = 1000;

    /// <summary>What lies far behind this distance, in metres, is softly blurred; 0 keeps everything sharp.</summary>
    public float Focus;

    /// <summary>Leaves in the middle of the picture that are nearer than this, in metres, are left out: they would hide whom the camera follows.</summary>
    public float Clearing;

    public RenderTexture? Target;
    public int Mask = -1, VolumeMask = 1;

    /// <summary>The layers whose things pointers reach through this camera.</summary>
    public int EventMask = -1;

    /// <summary>How far each layer is seen; 0 is up to <see cref="Far"/>.</summary>
    public float[] LayerDistance = new float[32];

    /// <summary>The camera sees shadows, effects over the whole picture, and smooth edges.</summary>
    public bool Shadows = true, PostProcessing = true, Msaa = true;

    /// <summary>What hides behind others may be left out.</summary>
    public bool Occlusion = true;

    public CameraKind Kind;

    /// <summary>Air of its own in place of the scene's.</summary>
    public Air? Air;

    /// <summary>Overlay cameras that are drawn after this one, in order.</summary>
    public List<Camera> Stack = [];

    public float Depth;

    public static event Action<Camera>? Begin
    {
        add => Peer.Current.Get<CameraHooks>().Begin += value;
        remove => Peer.Current.Get<CameraHooks>().Begin -= value;
    }

    /// <summary>The first running camera tagged "MainCamera"; none on a headless program.</summary>
    public static Camera? Main
    {
        get
        {
            if (Peer.Current.Headless)
                return null;
            foreach (Camera c in Peer.Current.Get<CameraHooks>().Running)
            {
                if (c.Node.Tag == "MainCamera")
                    return c;
            }
            return null;
        }
    }

    protected override void OnActivate() => Peer.Current.Get<CameraHooks>().Running.Add(this);
    protected override void OnDeactivate() => Peer.Current.Get<CameraHooks>().Running.Remove(this);

    /// <summary>Replaces what follows from view angle and window, to look past the middle.</summary>
    public M4? FixedProjection;

    public M4 Projection => ProjectionFor(Size.X, Size.Y);

    /// <summary>Width by height of what it draws on.</summary>
    public float Aspect => Size.Y > 0 ? Size.X / Size.Y : 1;

    /// <summary>The points of its target, or of the window.</summary>
    internal V2 Size => Target?.Size ?? App.ScreenSize;

    internal M4 ProjectionFor(float width, float height)
    {
        if (FixedProjection is { } own)
            return own;
        float y = 1 / SimMath.Tan(Fov * SimMath.Radians / 2), x = width > 0 ? y * height / width : y;
        return new M4 { M11 = x, M22 = y, M33 = -(Far + Near) / (Far - Near), M34 = -1, M43 = -2 * Far * Near / (Far - Near) };
    }

    /// <summary>Pixels from the bottom left; z is the depth in metres.</summary>
    public V3 ToScreen(V3 p)
    {
        V3 v = ToViewport(p);
        return new V3(v.X * App.ScreenSize.X, v.Y * App.ScreenSize.Y, v.Z);
    }

    /// <summary>0 to 1 from the bottom left; z is the depth in metres.</summary>
    public V3 ToViewport(V3 p)
    {
        V3 l = Node.DirToLocal(p - Node.Position);
        M4 m = Projection;
        float w = l.Z == 0 ? 0.000001f : l.Z;
        return new V3(0.5f + (l.X * m.M11 / w - m.M31) / 2, 0.5f + (l.Y * m.M22 / w - m.M32) / 2, l.Z);
    }

    public V3 FromViewport(V3 p)
    {
        M4 m = Projection;
        return Node.Position + Node.DirToWorld(new V3(((p.X - 0.5f) * 2 + m.M31) / m.M11 * p.Z, ((p.Y - 0.5f) * 2 + m.M32) / m.M22 * p.Z, p.Z));
    }

    public Ray RayAt(V2 screen)
    {
        V2 s = App.ScreenSize;
        V3 ahead = FromViewport(new V3(screen.X / s.X, screen.Y / s.Y, 1));
        return new Ray(Node.Position, SimMath.Normalize(ahead - Node.Position));
    }

    internal void TellBegin() => Peer.Current.Get<CameraHooks>().Tell(this);
}

/// <summary>The cameras that run, oldest first, and who wants to know when one begins to draw.</summary>
sealed class CameraHooks
{
    internal List<Camera> Running { get; } = [];

    internal event Action<Camera>? Begin;

    internal void Tell(Camera camera) => Begin?.Invoke(camera);
}
