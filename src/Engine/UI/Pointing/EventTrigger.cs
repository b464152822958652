/*
 * Keeps a list of callbacks for each kind of pointer event, made when Add first needs it. It
 * implements the handlers of all its kinds even where no callback is set, so the search upwards in
 * Pointers stops at its node and handlers of those kinds further up hear nothing.
 */
namespace LastCamp.Engine;

/// <summary>Lets any code listen to what pointers do to a widget, without a component of its own.</summary>
public sealed class EventTrigger : Component, IOnDown, IOnUp, IOnClick, IOnEnter, IOnExit, IOnBeginDrag, IOnDrag, IOnEndDrag
{
    readonly List<Action<PointerEvent>>?[] listeners = new List<Action<PointerEvent>>?[Enum.GetValues<Kind>().Length];

    public enum Kind
    {
        Down, Up, Click, Enter, Exit, BeginDrag, Drag, EndDrag,
    }

    public void Add(Kind kind, Action<PointerEvent> callback) => (listeners[(int)kind] ??= []).Add(callback);

    public void OnDown(PointerEvent e) => Tell(Kind.Down, e);
    public void OnUp(PointerEvent e) => Tell(Kind.Up, e);
    public void OnClick(PointerEvent e) => Tell(Kind.Click, e);
    public void OnEnter(PointerEvent e) => Tell(Kind.Enter, e);
    public void OnExit(PointerEvent e) => Tell(Kind.Exit, e);
    public void OnBeginDrag(PointerEvent e) => Tell(Kind.BeginDrag, e);
    public void OnDrag(PointerEvent e) => Tell(Kind.Drag, e);
    public void OnEndDrag(PointerEvent e) => Tell(Kind.EndDrag, e);

    void Tell(Kind kind, PointerEvent e)
    {
        List<Action<PointerEvent>> all = listeners[(int)kind] ?? [];
        // The count is read anew each round, so a callback added for this kind meanwhile is called
        // too. One that throws ends the round.
        for (int i = 0; i < all.Count; i++)
            all[i](e);
    }
}
