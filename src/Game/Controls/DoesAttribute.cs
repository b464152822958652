namespace LastCamp.Game.Controls;

/// <summary>Gives a deed its key or mouse button, and the English words for it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DoesAttribute : Attribute
{
    public DoesAttribute(string words, Key key) => (Words, Key) = (words, key);
    public DoesAttribute(string words, MouseButton button) => (Words, Button) = (words, button);

    public string Words { get; }
    public Key Key { get; }

    /// <summary>Counts only without a key.</summary>
    public MouseButton Button { get; }

    internal string Name => Key switch
    {
        Key.None => $"{Button}",
        >= Key.D0 and <= Key.D9 => $"{Key - Key.D0}",
        _ => $"{Key}",
    };

    internal bool IsHeld => Key == Key.None ? Input.Held(Button) : Input.Held(Key);
    internal bool IsPressed => Key == Key.None ? Input.Pressed(Button) : Input.Pressed(Key);
    internal bool IsReleased => Key == Key.None ? Input.Released(Button) : Input.Released(Key);
}
