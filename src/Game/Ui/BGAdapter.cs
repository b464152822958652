namespace LastCamp.Game.Ui;

/// <summary>A background that covers screens of every shape.</summary>
public sealed class BGAdapter : Component
{
    const float StandardWidth = 2340, StandardHeight = 1080, StandardAspect = StandardWidth / StandardHeight;

    protected override void OnStart()
    {
        V2 screen = Engine.App.ScreenSize;
        float aspect = screen.X / screen.Y;
        float scale = StandardAspect > aspect ? StandardAspect / aspect : aspect / StandardAspect;
        if (Node.Get<UIRect>() is { } rect)
            rect.Size = new V2(StandardWidth * scale, StandardHeight * scale);
    }
}
