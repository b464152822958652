namespace LastCamp.Game.Script;

/// <summary>Calls a script's table in every frame.</summary>
[AutoRegistLua]
public sealed class LuaUpdateBehavior : LuaBehaviourBase
{
    LuaFunction? update, lateUpdate;

    public static bool Have(LuaTable table) => HasAny(table, ["Update", "LateUpdate"]);

    public override void SetLuaTable(LuaTable table)
    {
        Take(table);
        update = table.GetFunction("Update");
        lateUpdate = table.GetFunction("LateUpdate");
    }

    protected override void Tick() => Call(update);
    protected override void LateTick() => Call(lateUpdate);

    void Call(LuaFunction? function)
    {
        if (lua is { Released: false } table && function is { Released: false })
            function.Send(table);
    }
}
