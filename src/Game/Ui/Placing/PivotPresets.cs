namespace LastCamp.Game.Ui;

/// <summary>A point of a rectangle.</summary>
[AutoRegistLua]
public enum PivotPresets
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottomCenter, BottomRight,
}
