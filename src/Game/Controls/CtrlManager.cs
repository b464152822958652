namespace LastCamp.Game.Controls;

/// <summary>Hands out controllers by control type and asks each of them for input once a picture.</summary>
public sealed class CtrlManager : ComponentSingleton<CtrlManager>
{
    MultipleOnListPool<Controller> _ctrlPool = new("CtrlPool");

    /// <summary>The controllers in use.</summary>
    List<Controller> Live => _ctrlPool.getOnList();

    public void Init() => _ctrlPool = new MultipleOnListPool<Controller>("CtrlPool");

    /// <summary>A controller of the type, to be bound with <see cref="Controller.init(Character)"/>; none for no type.</summary>
    public Controller? getController(GameEnum.CtrlType type) => type switch
    {
        GameEnum.CtrlType.JoyCtrl => _ctrlPool.get<JoyController>(nameof(JoyController)),
        GameEnum.CtrlType.keyBordCtrl => _ctrlPool.get<KeyboardMouseController>(nameof(KeyboardMouseController)),
        GameEnum.CtrlType.AiCtrl => _ctrlPool.get<AIController>(nameof(AIController)),
        GameEnum.CtrlType.NetCtrl => _ctrlPool.get<NetController>(nameof(NetController)),
        _ => null,
    };

    public void doUpdate()
    {
        // By index: input may swap a controller for another.
        for (int i = 0; i < Live.Count; i++)
            Live[i].Update();
    }

    public void RecycleAll() => _ctrlPool.recycleAll(immediate: true);

    /// <summary>Ends all controllers, in use or not.</summary>
    public void ClearAll() => _ctrlPool.clearAll();
}
