using System.Text;

namespace LastCamp.Game.Core;

/// <summary>The log switches of one running program and the text builder that all its lines share.</summary>
sealed class DebugLogState
{
    public readonly StringBuilder Line = new();
    public List<string>? Errors;
    public Queue<string>? Recent;
    public DebugLog.gameErrorLogCall? GameError;
    public volatile bool NeedTime = true, Info = true, Error = true, Warning = true;

#pragma warning disable RS0030 // Log lines carry the time of the wall clock; nothing else reads it.
    public Func<DateTime> Now = static () => DateTime.Now;
#pragma warning restore RS0030

    public bool IsOpen(Level level) => level switch
    {
        Level.Error => Error,
        Level.Warning => Warning,
        _ => Info,
    };
}
