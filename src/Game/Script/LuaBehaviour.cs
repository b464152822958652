namespace LastCamp.Game.Script;

/// <summary>Tells a script's table about the life of its node: screens are made of it.</summary>
[AutoRegistLua]
public sealed class LuaBehaviour : LuaBehaviourBase
{
    public override void SetLuaTable(LuaTable table)
    {
        Take(table);
        table["transform"] = LuaValue.Of(Node);
        table["sceneNode"] = LuaValue.Of(Node);
        table["uiRect"] = LuaValue.Of(Node.Get<UIRect>());
        CallFun("_Init");
    }

    protected override void OnCreate() => CallFun("_Awake");
    protected override void OnStart() => CallFun("_Start");

    protected override void OnActivate()
    {
        CallFun("_OnEnable");
        CallFun("_AddListener");
    }

    protected override void OnDeactivate()
    {
        CallFun("_RemoveListener");
        CallFun("_OnDisable");
    }

    protected override void OnDispose()
    {
        CallFun("_OnDestroy");
        base.OnDispose();
    }
}
