namespace LastCamp.Game.Actions.Framework;

/// <summary>One loosely typed value that a starter hands to an action: a number, a switch, a vector, a text or an object.</summary>
public readonly struct ActionValue
{
    readonly V3 vector;
    readonly object? held;

    ActionValue(V3 vector, object? held)
    {
        this.vector = vector;
        this.held = held;
    }

    public static implicit operator ActionValue(float v) => new(new V3(v, 0, 0), Kind.Float);
    public static implicit operator ActionValue(int v) => new(new V3(BitConverter.Int32BitsToSingle(v), 0, 0), Kind.Int);
    public static implicit operator ActionValue(bool v) => new(new V3(v ? 1 : 0, 0, 0), Kind.Bool);
    public static implicit operator ActionValue(V3 v) => new(v, Kind.Vector);
    public static implicit operator ActionValue(string? v) => new(default, v);

    /// <summary>Hands over an item or another object.</summary>
    public static ActionValue Of(object? v) => new(default, v);

    public bool IsNumber => held == Kind.Float || held == Kind.Int;
    public bool Bool => held == Kind.Bool && vector.X != 0;
    public V3 Vector => held == Kind.Vector ? vector : default;
    public string Text => held as string ?? "";

    /// <summary>A number of either kind; 0 for anything else.</summary>
    public float Float => held == Kind.Float ? vector.X : held == Kind.Int ? Whole : 0;
    public int Int => held == Kind.Int ? Whole : held == Kind.Float ? (int)vector.X : 0;

    int Whole => BitConverter.SingleToInt32Bits(vector.X);

    /// <summary>The object handed over, when it is of this class.</summary>
    public T? Object<T>() where T : class => held as T;

    sealed class Kind
    {
        internal static readonly Kind Float = new(), Int = new(), Bool = new(), Vector = new();
    }
}
