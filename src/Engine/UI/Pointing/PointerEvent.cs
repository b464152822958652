namespace LastCamp.Engine;

/// <summary>What a pointer does to a widget.</summary>
public sealed class PointerEvent
{
    /// <summary>0 is the mouse, others are fingers.</summary>
    public int Id { get; internal set; }

    /// <summary>In pixels from the bottom left.</summary>
    public V2 Position { get; internal set; }
    public V2 Delta { get; internal set; }

    /// <summary>Where it was pressed.</summary>
    public V2 Start { get; internal set; }

    /// <summary>0 left, 1 right, 2 middle.</summary>
    public int Button { get; internal set; }

    /// <summary>The camera of the canvas that was met; none for those on the screen.</summary>
    public Camera? Camera { get; internal set; }
    public bool Dragging { get; internal set; }

    /// <summary>The foremost widget under the pointer.</summary>
    public Node? Over { get; internal set; }
}
