/*
 * Enlarges the standard size by the ratio between the screen's aspect and the standard one.
 */
namespace LastCamp.Game.Ui;

/// <summary>A background that covers screens of every shape.</summary>
public sealed class BGAdapter : ScreenFitting
{
    const float StandardAspect = StandardWidth / StandardHeight;

    protected override void Fit()
    {
        float aspect = Engine.App.ScreenSize.X / Engine.App.ScreenSize.Y;
        // One of the two ratios is at least 1, so the size never shrinks. A 4:3 screen gives
        // 1.625, thus 3802.5 by 1755.
        Rect.Size = new V2(StandardWidth, StandardHeight) * MathF.Max(StandardAspect / aspect, aspect / StandardAspect);
    }
}
