namespace LastCamp.Engine;

/// <summary>All input of one frame.</summary>
public sealed class InputFrame
{
    public HashSet<Key> Keys { get; } = [];
    public HashSet<MouseButton> Buttons { get; } = [];
    public V2 MouseMove { get; set; }
    public V2 MousePosition { get; set; }
    public V2 Wheel { get; set; }
    public V3 GyroRate { get; set; }
    public Touch[] Touches { get; set; } = [];

    /// <summary>What was typed, for text fields.</summary>
    public string Text { get; set; } = "";

    public List<Stroke> Strokes { get; } = [];

    /// <summary>Without it, each newly held key counts as one stroke.</summary>
    public bool ListsStrokes { get; set; }

    internal void CopyFrom(InputFrame other)
    {
        Keys.Clear();
        foreach (Key k in other.Keys)
            Keys.Add(k);
        Buttons.Clear();
        foreach (MouseButton b in other.Buttons)
            Buttons.Add(b);
        MouseMove = other.MouseMove;
        MousePosition = other.MousePosition;
        Wheel = other.Wheel;
        GyroRate = other.GyroRate;
        Touches = other.Touches;
        Text = other.Text;
        Strokes.Clear();
        ListsStrokes = other.ListsStrokes;
        Strokes.AddRange(other.Strokes);
    }

    /// <summary>Nothing moves any more; keys and buttons stay as they are.</summary>
    internal void Rest()
    {
        MouseMove = Wheel = default;
        GyroRate = default;
        Text = "";
        Strokes.Clear();
    }
}

public enum TouchPhase
{
    Began,
    Moved,
    Still,
    Ended,
    Cancelled,
}

/// <summary>One finger on the screen.</summary>
public readonly record struct Touch(int Id, V2 Position, V2 Move, TouchPhase Phase);

public enum MouseButton
{
    Left,
    Right,
    Middle,
    Back,
    Forward,
}
