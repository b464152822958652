using System.Globalization;
using System.Text;
using EngineLog = LastCamp.Engine.Log;
using Member = System.Runtime.CompilerServices.CallerMemberNameAttribute;
using Source = System.Runtime.CompilerServices.CallerFilePathAttribute;

namespace LastCamp.Game.Core;

/// <summary>
/// Where the game and its scripts write their log lines. A line names its level by colour, the place that wrote it, its values
/// and, unless switched off, the local time. May be used on any thread.
/// </summary>
[AutoRegistLua]
public static class DebugLog
{
    const string NativeTag = "[Native-", LuaTag = "[Lua-", TagEnd = "]</color>  ", Gap = "  ";
    const int ErrorKind = 0, WarningKind = 2, InfoKind = 3;
    const int KeptTexts = 100;

    public delegate void gameErrorLogCall();

    /// <summary>Stands before the caller's place, so that a second text is logged and not taken for a file name.</summary>
    public readonly struct Here;

    public static List<string>? m_LogError { get => Own.Errors; set => Own.Errors = value; }
    public static Queue<string>? m_LogQueue => Own.Recent;
    public static gameErrorLogCall? m_gameErrorLogFun { get => Own.GameError; set => Own.GameError = value; }
    public static bool needTime { get => Own.NeedTime; set => Own.NeedTime = value; }
    public static bool isOpenLog { get => Own.Info; set => Own.Info = value; }
    public static bool isOpenError { get => Own.Error; set => Own.Error = value; }
    public static bool isOpenWarning { get => Own.Warning; set => Own.Warning = value; }

    // A thread that belongs to no running program still gets its lines out, with everything switched on.
    static DebugLogState Own => Peer.Any ? Peer.Current.Get<DebugLogState>() : new DebugLogState();

    public static void Log(object? a, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a], file, method);
    public static void Log(object? a, object? b, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b], file, method);
    public static void Log(object? a, object? b, object? c, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b, c], file, method);
    public static void Log(object? a, object? b, object? c, object? d, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b, c, d], file, method);
    public static void Log(object? a, object? b, object? c, object? d, object? e, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b, c, d, e], file, method);
    public static void Log(object? a, object? b, object? c, object? d, object? e, object? f, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b, c, d, e, f], file, method);
    public static void Log(object? a, object? b, object? c, object? d, object? e, object? f, object? g, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b, c, d, e, f, g], file, method);
    public static void Log(object? a, object? b, object? c, object? d, object? e, object? f, object? g, object? h, Here _ = default, [Source] string file = "", [Member] string method = "") => Info([a, b, c, d, e, f, g, h], file, method);

    public static void LogError(object?[]? values, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, values, file, method);
    public static void LogError(object? a, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, [a], file, method);
    public static void LogError(object? a, object? b, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, [a, b], file, method);
    public static void LogError(object? a, object? b, object? c, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, [a, b, c], file, method);
    public static void LogError(object? a, object? b, object? c, object? d, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, [a, b, c, d], file, method);
    public static void LogError(object? a, object? b, object? c, object? d, object? e, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, [a, b, c, d, e], file, method);
    public static void LogError(object? a, object? b, object? c, object? d, object? e, object? f, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Error, [a, b, c, d, e, f], file, method);

    public static void LogWarning(object?[]? values, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, values, file, method);
    public static void LogWarning(object? a, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, [a], file, method);
    public static void LogWarning(object? a, object? b, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, [a, b], file, method);
    public static void LogWarning(object? a, object? b, object? c, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, [a, b, c], file, method);
    public static void LogWarning(object? a, object? b, object? c, object? d, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, [a, b, c, d], file, method);
    public static void LogWarning(object? a, object? b, object? c, object? d, object? e, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, [a, b, c, d, e], file, method);
    public static void LogWarning(object? a, object? b, object? c, object? d, object? e, object? f, Here _ = default, [Source] string file = "", [Member] string method = "") => Native(Level.Warning, [a, b, c, d, e, f], file, method);

    public static void LogLua(string? fileName, object?[]? values) => Script(InfoKind, fileName, values);
    public static void LogErrorLua(string? fileName, object?[]? values) => Script(ErrorKind, fileName, values);
    public static void LogWarningLua(string? fileName, object?[]? values) => Script(WarningKind, fileName, values);

    /// <summary>Writes a script line: kind 0 is an error, 2 a warning, 3 an information; others write nothing.</summary>
    public static void Log_Lua(int kind, string? fileName, string? text)
    {
        DebugLogState own = Own;
        if (LevelOf(kind) is not { } level || !own.IsOpen(level))
            return;
        lock (own)
        {
            StringBuilder line = own.Line.Clear();
            line.Append(ColorOf(level)).Append(LuaTag).Append(fileName ?? "err fileName").Append(TagEnd).Append(text);
            EngineLog.Write(level, line.ToString(), stamp: own.NeedTime ? Stamp(own.Now()) : "");
        }
    }

    public static void setLogSwitcher(bool info, bool error, bool warning)
    {
        DebugLogState own = Own;
        (own.Info, own.Error, own.Warning) = (info, error, warning);
    }

    public static void addErrorLogCall(gameErrorLogCall? call) => Own.GameError = call;

    public static void Close() { }

    /// <summary>Pauses the program, when a debugger watches it.</summary>
    public static void Break() => DebugBreak();

    public static void DebugBreak()
    {
        if (System.Diagnostics.Debugger.IsAttached)
            System.Diagnostics.Debugger.Break();
    }

    public static void ClearDeveloperConsole() { }

    /// <summary>Keeps a text among the last hundred.</summary>
    public static void PushLog(string text)
    {
        DebugLogState own = Own;
        lock (own)
        {
            own.Recent ??= new Queue<string>();
            own.Recent.Enqueue(text);
            if (own.Recent.Count > KeptTexts)
                own.Recent.Dequeue();
        }
    }

    /// <summary>The part of a path from its "Scripts" folder on.</summary>
    public static string GetScriptFileName(string? path)
    {
        if (string.IsNullOrEmpty(path))
            return "";
        path = path.Replace('\\', '/');
        int at = path.IndexOf("/Scripts/", StringComparison.Ordinal);
        return at < 0 ? path : path[(at + 1)..];
    }

    static void Info(ReadOnlySpan<object?> values, string file, string method) => Native(Level.Info, values, file, method);

    static void Native(Level level, object?[]? values, string file, string method)
    {
        if (values is not null)
            Native(level, values.AsSpan(), file, method);
    }

    static void Native(Level level, ReadOnlySpan<object?> values, string file, string method)
    {
        DebugLogState own = Own;
        if (!own.IsOpen(level))
            return;
        lock (own)
        {
            StringBuilder line = own.Line.Clear();
            if (file.EndsWith(".lua", StringComparison.Ordinal))
                line.Append(ColorOf(level)).Append(LuaTag).Append(file).Append(TagEnd);
            else
                line.Append(ColorOf(level)).Append(NativeTag).Append(FileName(file)).Append(':').Append(method).Append(TagEnd);
            AppendValues(line, values, trailingGap: level == Level.Info);
            EngineLog.Write(level, line.ToString(), stamp: own.NeedTime ? Stamp(own.Now()) : "");
        }
    }

    static void Script(int kind, string? fileName, object?[]? values)
    {
        if (values is not null && Own.IsOpen(LevelOf(kind)!.Value))
            Log_Lua(kind, fileName, AppendValues(new StringBuilder(), values, trailingGap: false).ToString());
    }

    static StringBuilder AppendValues(StringBuilder line, ReadOnlySpan<object?> values, bool trailingGap)
    {
        for (int i = 0; i < values.Length; i++)
        {
            line.Append(TextOf(values[i]));
            if (trailingGap || i < values.Length - 1)
                line.Append(Gap);
        }
        return line;
    }

    static string? TextOf(object? value)
    {
        try
        {
            return value is IFormattable f ? f.ToString(null, CultureInfo.InvariantCulture) : value?.ToString();
        }
        catch (Exception e)
        {
            // A value that can't be shown must not cost the line that reports it.
            return e.GetType().Name;
        }
    }

    static string Stamp(DateTime t) => string.Create(CultureInfo.InvariantCulture, $" - {t:yyyy-M-d H:m:s.fff}");

    // Not Path.GetFileName: a file compiled on another system carries that system's separators.
    static ReadOnlySpan<char> FileName(string path) => path.AsSpan(path.AsSpan().LastIndexOfAny('/', '\\') + 1);

    static Level? LevelOf(int kind) => kind switch
    {
        ErrorKind => Level.Error,
        WarningKind => Level.Warning,
        InfoKind => Level.Info,
        _ => null,
    };

    static string ColorOf(Level level) => level switch
    {
        Level.Error => "<color=red>",
        Level.Warning => "<color=yellow>",
        _ => "<color=green>",
    };
}
