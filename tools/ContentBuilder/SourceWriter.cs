/*
 * Turns a tree of authored values into UTF-8 JSON bytes. The outer Write sets up a JSON writer
 * over a memory stream, and the inner Write walks the tree depth first, calling itself for each
 * member and item.
 */
using System.Text.Encodings.Web;
using System.Text.Json;

namespace LastCamp.ContentBuilder;

/// <summary>Writes an authored value as plain JSON, once bases and shorthands are worked in.</summary>
static class SourceWriter
{
    internal static byte[] Write(SourceValue value)
    {
        using var memory = new MemoryStream();
        // The JSON writer buffers what it gets and flushes when it is disposed, so this block must
        // end before the stream is copied; otherwise the end of the JSON would be missing.
        using (var to = new Utf8JsonWriter(memory, new JsonWriterOptions { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
            Write(value, to);
        return memory.ToArray();
    }

    static void Write(SourceValue value, Utf8JsonWriter to)
    {
        // An object without members is still an object and comes out as {}; only a value that
        // holds none of the five kinds reaches the null at the end.
        if (value.Members is { } members)
        {
            to.WriteStartObject();
            foreach ((string name, SourceValue member) in members)
            {
                to.WritePropertyName(name);
                Write(member, to);
            }
            to.WriteEndObject();
        }
        else if (value.Items is { } items)
        {
            to.WriteStartArray();
            foreach (SourceValue item in items)
                Write(item, to);
            to.WriteEndArray();
        }
        else if (value.Text is { } text)
        {
            to.WriteStringValue(text);
        }
        else if (value.Number is { } number)
        {
            to.WriteNumberValue(number);
        }
        else if (value.Truth is { } truth)
        {
            to.WriteBooleanValue(truth);
        }
        else
        {
            to.WriteNullValue();
        }
    }
}
