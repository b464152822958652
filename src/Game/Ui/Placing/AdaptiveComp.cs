namespace LastCamp.Game.Ui;

/// <summary>Covers the whole canvas and keeps its shape.</summary>
public sealed class AdaptiveComp : ScreenFitting
{
    protected override void Fit()
    {
        if (Rect.Size is not { X: > 0, Y: > 0 } own || Canvas is not { } canvas)
            return;
        // The canvas itself follows the screen only at the end of the frame.
        V2 screen = Engine.App.ScreenSize, shares = screen / canvas.Reference, room = screen / MathF.Min(shares.X, shares.Y);
        Rect.Size = own * MathF.Max(room.X / own.X, room.Y / own.Y);
    }
}
