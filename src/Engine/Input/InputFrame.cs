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
