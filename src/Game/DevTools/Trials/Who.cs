namespace LastCamp.Game.DevTools;

/// <summary>Finds out who switches a node off or ends it: the log gets the calls that led there.</summary>
public sealed class Who : Component
{
    public LogLevel logLevel;
    public bool disableLog;
    public bool destroyLog;

    public enum LogLevel
    {
        Info, Warning, Error,
    }

    public void Log(string message) => Engine.Log.Write((Level)logLevel, $"{message}\n{Environment.StackTrace}");

    protected override void OnDeactivate()
    {
        if (disableLog)
            Log($"{Node.Name} {nameof(OnDeactivate)}");
    }

    protected override void OnDispose()
    {
        if (destroyLog)
            Log($"{Node.Name} {nameof(OnDispose)}");
    }
}
