namespace LastCamp.Game.DevTools;

/// <summary>Says in the log when its node is switched on and off, moved elsewhere or ended.</summary>
public sealed class TestEnable : UIComponent
{
    public string suffixInfo = "";

    protected override void OnActivate()
    {
        base.OnActivate();
        Log.Write(Level.Error, $"{Node.Name}---->{nameof(OnActivate)}{suffixInfo}");
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Tell(nameof(OnDeactivate));
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        Tell(nameof(OnDispose));
    }

    protected override void OnParentChanged() => Tell(nameof(OnParentChanged));

    void Tell(string what) => DebugLog.LogError($"{Node.Name}---->{what}", Node.GetHashCode(), suffixInfo);
}
