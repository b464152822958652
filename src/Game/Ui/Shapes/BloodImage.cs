namespace LastCamp.Game.Ui;

/// <summary>The filled part of a slider, whose picture is cut off and not squeezed.</summary>
public sealed class BloodImage : RawImage
{
    Slider? _BloodSlider;

    protected override void OnResized()
    {
        base.OnResized();
        _BloodSlider ??= Node.Parent?.Parent?.Get<Slider>();
        if (_BloodSlider)
            Window = new Rect(0, 0, _BloodSlider.Value, 1);
    }
}
