namespace LastCamp.Game.Ui;

/// <summary>Base of widgets that fit themselves to the screen when they appear, and again whenever it changes.</summary>
public abstract class ScreenFitting : UIComponent
{
    protected const float StandardWidth = 2340, StandardHeight = 1080;

    (V2 Size, V2 Edges) fitted;

    /// <summary>What the screen hides at the left and at the right, in units of the standard canvas.</summary>
    protected static V2 UnsafeEdges => Engine.App.UnsafeEdges * (StandardWidth / Engine.App.ScreenSize.X);

    protected abstract void Fit();

    protected override void OnActivate()
    {
        base.OnActivate();
        fitted = default;
    }

    protected override void Tick()
    {
        if (fitted == (Engine.App.ScreenSize, Engine.App.UnsafeEdges) || Engine.App.ScreenSize is not { X: > 0, Y: > 0 })
            return;
        fitted = (Engine.App.ScreenSize, Engine.App.UnsafeEdges);
        Fit();
    }
}
