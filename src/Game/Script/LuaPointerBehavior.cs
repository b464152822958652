namespace LastCamp.Game.Script;

/// <summary>Tells a script's table what pointers do to its node.</summary>
[AutoRegistLua]
public sealed class LuaPointerBehavior : LuaBehaviourBase, IOnClick, IOnDown, IOnUp, IOnEnter, IOnExit
{
    public static bool Have(LuaTable table) =>
        HasAny(table, ["OnPointerClick", "OnPointerDown", "OnPointerEnter", "OnPointerExit", "OnPointerUp"]);

    public void OnClick(PointerEvent e) => CallFun("OnPointerClick", e);
    public void OnDown(PointerEvent e) => CallFun("OnPointerDown", e);
    public void OnEnter(PointerEvent e) => CallFun("OnPointerEnter", e);
    public void OnExit(PointerEvent e) => CallFun("OnPointerExit", e);
    public void OnUp(PointerEvent e) => CallFun("OnPointerUp", e);
}
