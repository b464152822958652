/*
 * Sets anchors and pivots from named presets, and measures or moves one rectangle against a point
 * of another. Point turns a preset into shares of a rectangle, and Away turns those into a
 * distance from the pivot. The two position methods go through world space, so the rectangles need
 * not share a parent.
 */
namespace LastCamp.Game.Ui;

/// <summary>Places rectangles by named points.</summary>
[AutoRegistLua]
public static class RectTransformExtensions
{
    public static void SetAnchor(this UIRect source, AnchorPresets allign, float offsetX = 0, float offsetY = 0)
    {
        source.Offset = new V2(offsetX, offsetY);
        // For these values only the offset changes and the anchors stay. The cast to uint turns
        // negative values into large ones, so one comparison covers both ends.
        if (allign == AnchorPresets.BottomStretch || (uint)allign > (uint)AnchorPresets.StretchAll)
            return;
        (V2 min, V2 max) = allign switch
        {
            <= AnchorPresets.BottomRight => (Point((PivotPresets)allign), Point((PivotPresets)allign)),
            AnchorPresets.VertStretchLeft => (new V2(0, 0), new V2(0, 1)),
            AnchorPresets.VertStretchRight => (new V2(1, 0), new V2(1, 1)),
            AnchorPresets.VertStretchCenter => (new V2(0.5f, 0), new V2(0.5f, 1)),
            AnchorPresets.HorStretchTop => (new V2(0, 1), new V2(1, 1)),
            AnchorPresets.HorStretchMiddle => (new V2(0, 0.5f), new V2(1, 0.5f)),
            AnchorPresets.HorStretchBottom => (new V2(0, 0), new V2(1, 0)),
            _ => (new V2(0, 0), new V2(1, 1)),
        };
        (source.AnchorMin, source.AnchorMax) = (min, max);
    }

    public static void SetPivot(this UIRect source, PivotPresets preset)
    {
        if ((uint)preset <= (uint)PivotPresets.BottomRight)
            source.Pivot = Point(preset);
    }

    /// <summary>A point of one rectangle, seen from a point of another.</summary>
    public static V3 GetPivotLocalPosition(this UIRect rect, PivotPresets preset, UIRect target, PivotPresets targetPreset)
    {
        // Extent and the node's place are read below, so the layout has to be up to date first.
        UI.Rebuild(rect);
        V3 at = target.Node.ToLocal(rect.Node.ToWorld(Away(rect, preset)));
        return at + Away(target, targetPreset);
    }

    /// <summary>Moves a rectangle so that its point lies on a point of another, shifted.</summary>
    public static void SetPivotLocalPosition(this UIRect rect, PivotPresets preset, UIRect target, PivotPresets targetPreset, V3 offset)
    {
        UI.Rebuild(rect);
        // Both points are taken in the local space of rect, so their difference is the way it has
        // to go. The offset counts in the target's local units.
        V3 way = rect.Node.ToLocal(target.Node.ToWorld(Away(target, targetPreset) + offset)) - Away(rect, preset);
        rect.Offset += new V2(way.X, way.Y);
    }

    static V3 Away(UIRect rect, PivotPresets preset)
    {
        // With the pivot in the middle and an extent of 200 by 100, TopRight gives (100, 50).
        V2 away = (Point(preset) - rect.Pivot) * rect.Extent;
        return new V3(away.X, away.Y, 0);
    }

    /// <summary>
    /// Presets run in rows of three from the top left, with y growing upwards. MiddleRight is 5:
    /// column 2 gives x = 1, row 1 gives y = 0.5. Values outside the enum count as the middle.
    /// </summary>
    static V2 Point(PivotPresets preset) =>
        (uint)preset > (uint)PivotPresets.BottomRight ? new V2(0.5f, 0.5f) : new V2((int)preset % 3 / 2f, 1 - (int)preset / 3 / 2f);
}
