using System.Text.Json;

namespace LastCamp.Game.Core;

/// <summary>Reads and writes arrays of records, wrapped in an object as their files have it.</summary>
public static class TypedJsonArrays
{
    static JsonSerializerOptions Options { get; } = new() { IncludeFields = true };
    static JsonSerializerOptions Indented { get; } = new(Options) { WriteIndented = true };

    public static T[] FromJson<T>(string text) => JsonSerializer.Deserialize<Wrapper<T>>(text, Options)?.Items ?? [];

    public static string ToJson<T>(T[] items, bool prettyPrint = false) =>
        JsonSerializer.Serialize(new Wrapper<T> { Items = items }, prettyPrint ? Indented : Options);

    sealed class Wrapper<T>
    {
        public T[] Items = [];
    }
}
