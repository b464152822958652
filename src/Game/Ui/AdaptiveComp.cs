namespace LastCamp.Game.Ui;

/// <summary>Covers the whole canvas and keeps its shape.</summary>
public sealed class AdaptiveComp : Component
{
    protected override void OnStart()
    {
        if (Node.Get<UIRect>() is not { Size: { X: > 0, Y: > 0 } own } rect || Node.GetInParents<Canvas>()?.Node.Get<UIRect>()?.Extent is not { } canvas)
            return;
        rect.Size = own * MathF.Max(canvas.X / own.X, canvas.Y / own.Y);
    }
}
