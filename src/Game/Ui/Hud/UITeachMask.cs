namespace LastCamp.Game.Ui;

/// <summary>Darkens the whole screen but for a hole around one button, and lets pointers through only there.</summary>
[AutoRegistLua]
public sealed class UITeachMask : Image
{
    const float Dark = 0.85f, Darkest = 0.9f, FadeSeconds = 0.3f;

    static readonly int Alpha = Shader.Id("_Alpha"), X = Shader.Id("_X"), Y = Shader.Id("_Y"), Width = Shader.Id("_Width"), Height = Shader.Id("_Height"),
        Scale = Shader.Id("_Scale"), Radius = Shader.Id("_Radius");

    /// <summary>The materials of an angular and of a round hole.</summary>
    public Material? rect, circle;

    /// <summary>The dark comes slowly.</summary>
    public bool fade;

    readonly V3[] corners = new V3[4];
    float fadeVal;

    public UIRect? rectTrans { get; private set; }

    // Half the target's size, in pixels
    public float width { get; private set; }
    public float height { get; private set; }

    public void SetTarget(UIRect? btnTransform, bool isRect)
    {
        rectTrans = btnTransform;
        fadeVal = 0;
        if (btnTransform)
            Cut(btnTransform, isRect);
        Material?.Set(Alpha, fade ? 0 : Dark);
        Changed();
    }

    /// <summary>The mask takes pointers everywhere but over its target.</summary>
    public bool IsRaycastLocationValid(V2 pointer, Camera? camera)
    {
        if (!rectTrans)
            return true;
        V3 at = rectTrans.Node.Position;
        if (camera)
            at = camera.ToScreen(at);
        return MathF.Abs(pointer.X - at.X) >= width || MathF.Abs(pointer.Y - at.Y) >= height;
    }

    public override bool Covers(V2 local)
    {
        V3 at = Node.ToWorld(new V3(local.X, local.Y, 0));
        return IsRaycastLocationValid(new V2(at.X, at.Y), null);
    }

    protected override void Tick()
    {
        if (!fade || fadeVal >= Darkest || Material is not { } shown)
            return;
        fadeVal = MathF.Min(Darkest, fadeVal + Time.Delta / FadeSeconds);
        shown.Set(Alpha, fadeVal);
    }

    void Cut(UIRect target, bool isRect)
    {
        V2 screen = Engine.App.ScreenSize;
        width = target.Size.X / 2 * screen.X / 2340;
        height = target.Size.Y / 2 * screen.Y / 1080;
        if ((isRect ? rect : circle) is not { } hole)
            return;
        Material = hole;
        target.Corners(corners);
        float x = corners[0].X / screen.X, y = corners[0].Y / screen.Y;
        float wide = (corners[2].X - corners[0].X) / screen.X, high = (corners[2].Y - corners[0].Y) / screen.Y;
        if (isRect)
        {
            hole.Set(Width, wide);
            hole.Set(Height, high);
            hole.Set(X, x);
            hole.Set(Y, y);
            return;
        }
        hole.Set(Scale, screen.X / screen.Y);
        hole.Set(Radius, MathF.Max(wide, high) / 2);
        hole.Set(X, x + wide / 2);
        hole.Set(Y, y + high / 2);
    }
}
