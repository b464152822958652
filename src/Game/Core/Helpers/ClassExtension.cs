using System.Diagnostics.CodeAnalysis;

namespace LastCamp.Game.Core;

public static class ClassExtension
{
    public static bool IsNull<T>([NotNullWhen(false)] this T? value) where T : class => value is null;
    public static bool IsNotNull<T>([NotNullWhen(true)] this T? value) where T : class => value is not null;
}
