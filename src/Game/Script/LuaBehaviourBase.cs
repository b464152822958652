namespace LastCamp.Game.Script;

/// <summary>Base of components whose logic is a table of the scripts: what happens to the node calls the table's functions.</summary>
public abstract class LuaBehaviourBase : Component
{
    /// <summary>The script's table; what happens before it is set reaches nobody.</summary>
    public LuaTable? lua { get; private protected set; }

    public virtual void SetLuaTable(LuaTable table) => Take(table);

    protected override void OnDispose() => Take(null);

    private protected void Take(LuaTable? table)
    {
        if (!ReferenceEquals(lua, table))
            lua?.Dispose();
        lua = table;
    }

    private protected void CallFun(string name)
    {
        if (lua is { Released: false } table && table.GetFunction(name) is { } function)
            function.Send(table);
    }

    private protected void CallFun(string name, PointerEvent e)
    {
        if (lua is { Released: false } table && table.GetFunction(name) is { } function)
            function.Send(table, e);
    }

    private protected static bool HasAny(LuaTable table, ReadOnlySpan<string> names)
    {
        foreach (string name in names)
        {
            if (table.GetFunction(name) is not null)
                return true;
        }
        return false;
    }
}
