namespace LastCamp.Game.Script;

/// <summary>Tells a script's table how its node is dragged.</summary>
[AutoRegistLua]
public sealed class LuaDragBehavior : LuaBehaviourBase, IOnBeginDrag, IOnDrag, IOnEndDrag
{
    public static bool Have(LuaTable table) => HasAny(table, ["OnBeginDrag", "OnDrag", "OnEndDrag"]);

    public void OnBeginDrag(PointerEvent e) => CallFun("OnBeginDrag", e);
    public void OnDrag(PointerEvent e) => CallFun("OnDrag", e);
    public void OnEndDrag(PointerEvent e) => CallFun("OnEndDrag", e);
}
