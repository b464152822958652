namespace LastCamp.Game.Render;

/// <summary>Lets a camera draw into a picture of its own, such as a character on a menu page. Changes are gathered and applied in the next frame.</summary>
[AutoRegistLua]
public sealed class CameraRenderTarget : Component
{
    public Camera? targetCamera;

    [Setting] int renderTextureWidth = 256, renderTextureHeight = 256, antiAliasing = 1;
    [Setting] Format textureFormat = Format.Color;

    RenderTexture? renderTexture;
    bool needRegenerateRenderTexture;

    public event Action<CameraRenderTarget>? onRenderTargetChanged;

    public RenderTexture? TargetRenderTexture => renderTexture;

    public int RenderTextureWidth
    {
        get => renderTextureWidth;
        set => Change(ref renderTextureWidth, value);
    }

    public int RenderTextureHeight
    {
        get => renderTextureHeight;
        set => Change(ref renderTextureHeight, value);
    }

    protected override void OnCreate()
    {
        targetCamera ??= Node.Get<Camera>();
        RegenerateRenderTexture();
        Enabled = false;
    }

    protected override void Tick()
    {
        if (needRegenerateRenderTexture)
            RegenerateRenderTexture();
        Enabled = false;
    }

    protected override void OnDispose() => renderTexture?.DestroyNow();

    public void MarkRenderTextureInvalid()
    {
        needRegenerateRenderTexture = true;
        Enabled = true;
    }

    public void RegenerateRenderTexture()
    {
        needRegenerateRenderTexture = false;
        renderTexture?.DestroyNow();
        renderTexture = new RenderTexture(Math.Max(1, renderTextureWidth), Math.Max(1, renderTextureHeight), textureFormat) { Name = Node.Name };
        if (targetCamera != null)
            (targetCamera.Target, targetCamera.Msaa) = (renderTexture, antiAliasing > 1);
        onRenderTargetChanged?.Invoke(this);
    }

    void Change(ref int field, int value)
    {
        if (field == value)
            return;
        field = value;
        MarkRenderTextureInvalid();
    }
}
