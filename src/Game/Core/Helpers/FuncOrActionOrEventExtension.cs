/*
 * Calls a delegate only when there is one, so that callers need no null check before a call.
 */
namespace LastCamp.Game.Core;

/// <summary>Calls what may not be there, and says whether it was.</summary>
public static class FuncOrActionOrEventExtension
{
    /// <summary>
    /// A missing function gives default(T), which a caller can't tell from a function that returned
    /// that same value.
    /// </summary>
    public static T? InvokeGracefully<T>(this Func<T>? function) => function is null ? default : function();

    public static bool InvokeGracefully(this Action? action)
    {
        action?.Invoke();
        return action is not null;
    }

    public static bool InvokeGracefully<T>(this Action<T>? action, T a)
    {
        action?.Invoke(a);
        return action is not null;
    }

    public static bool InvokeGracefully<T1, T2>(this Action<T1, T2>? action, T1 a, T2 b)
    {
        action?.Invoke(a, b);
        return action is not null;
    }

    /// <summary>
    /// DynamicInvoke matches the arguments at run time: a wrong number or type throws, and an
    /// exception from the called method comes wrapped in a TargetInvocationException.
    /// </summary>
    public static bool InvokeGracefully(this Delegate? call, params object?[] arguments)
    {
        call?.DynamicInvoke(arguments);
        return call is not null;
    }
}
