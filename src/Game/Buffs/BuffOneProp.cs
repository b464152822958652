namespace LastCamp.Game.Buffs;

/// <summary>One thing that a buff does. This base does nothing; each kind of behaviour overrides what it needs.</summary>
[AutoRegistLua]
public class BuffOneProp
{
    public Buff buff = null!;
    public int buffPropType;
    public int[] Value1 = [];
    public int[] Value2 = [];

    /// <summary>The row has a first list at all, be it an empty one.</summary>
    protected bool HasValue1 { get; private set; }

    public void init(Buff buff, int buffPropType, int[]? value1, int[]? value2)
    {
        this.buff = buff;
        this.buffPropType = buffPropType;
        HasValue1 = value1 is not null;
        init(value1, value2);
    }

    /// <summary>Starts from the row's values, for a new buff as for one out of the pool.</summary>
    public void init(int[]? value1, int[]? value2)
    {
        Value1 = value1 ?? [];
        Value2 = value2 ?? [];
        onInit();
    }

    public void Recycle() => onRecycle();

    public void Release()
    {
        onRelease();
        buff = null!;
        Value1 = Value2 = [];
    }

    public virtual void onInit() { }

    /// <summary>Once a logic frame while the buff lives.</summary>
    public virtual void onUpdate() { }

    /// <summary>When the buff starts, and again each time it is renewed.</summary>
    public virtual void onExecute() { }

    public virtual void onInterval() { }

    /// <summary>Undoes what the behaviour did. With <paramref name="reSetLiftTimeClear"/> the buff is only renewed, and runs again at once.</summary>
    public virtual void onClearBuff(bool reSetLiftTimeClear) { }

    /// <summary>The buff goes back to its pool.</summary>
    public virtual void onRecycle() { }

    public virtual void onRelease() { }

    /// <summary>The buff came back with a snapshot and has its notes again.</summary>
    public virtual void onRestore() { }
}
