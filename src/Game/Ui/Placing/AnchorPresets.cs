/*
 * SetAnchor casts the first nine values to PivotPresets, so both enums must keep the same order
 * there.
 */
namespace LastCamp.Game.Ui;

/// <summary>Where a rectangle hangs on its parent.</summary>
[AutoRegistLua]
public enum AnchorPresets
{
    TopLeft, TopCenter, TopRight,
    MiddleLeft, MiddleCenter, MiddleRight,
    BottomLeft, BottonCenter, BottomRight, BottomStretch,
    VertStretchLeft, VertStretchRight, VertStretchCenter,
    HorStretchTop, HorStretchMiddle, HorStretchBottom,
    StretchAll,
}
