namespace LastCamp.Game.Core;

public static class ComponentExtension
{
    /// <summary>Calls back whenever a pointer does this to the component's widget.</summary>
    public static void AddListener(this Component component, EventTrigger.Kind kind, Action<PointerEvent> callback) =>
        (component.Node.Get<EventTrigger>() ?? component.Node.Add<EventTrigger>()).Add(kind, callback);
}
