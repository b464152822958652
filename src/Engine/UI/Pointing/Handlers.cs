namespace LastCamp.Engine;

// What a component can hear from pointers and keys. The nearest one upwards that wants an event gets it.
public interface IOnDown { void OnDown(PointerEvent e); }
public interface IOnUp { void OnUp(PointerEvent e); }
public interface IOnClick { void OnClick(PointerEvent e); }
public interface IOnEnter { void OnEnter(PointerEvent e); }
public interface IOnExit { void OnExit(PointerEvent e); }
public interface IOnBeginDrag { void OnBeginDrag(PointerEvent e); }
public interface IOnDrag { void OnDrag(PointerEvent e); }
public interface IOnEndDrag { void OnEndDrag(PointerEvent e); }

/// <summary>The wheel was turned over the widget; upwards is positive.</summary>
public interface IOnWheel { void OnWheel(float notches); }

/// <summary>Enter was pressed while the widget had the focus.</summary>
public interface IOnSubmit { void OnSubmit(PointerEvent e); }
