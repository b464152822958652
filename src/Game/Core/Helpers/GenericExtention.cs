/*
 * Gives the name of a type with its namespace.
 */
namespace LastCamp.Game.Core;

public static class GenericExtention
{
    public static string GetTypeName<T>() => typeof(T).FullName ?? typeof(T).Name;
}
