using System.Text.Json;

namespace LastCamp.Engine;

/// <summary>Reads authored JSON. Comments and trailing commas are fine; a broken text is reported with its place.</summary>
public static class SourceReader
{
    /// <summary>The text's value, or null after an error in the log.</summary>
    public static SourceValue? Read(byte[] bytes, string file)
    {
        try
        {
            return new Walk(bytes, file).Run();
        }
        catch (JsonException e)
        {
            Log.Write(Level.Error, $"{file}({e.LineNumber + 1}): {Reason(e)}");
        }
        catch (InvalidOperationException e)
        {
            Log.Write(Level.Error, $"{file}(1): {e.Message}");
        }
        return null;
    }

    // The runtime appends its own form of the place.
    static string Reason(JsonException e) => e.Message.Split(" LineNumber:")[0];

    ref struct Walk
    {
        static ReadOnlySpan<byte> Mark => [0xEF, 0xBB, 0xBF];

        readonly ReadOnlySpan<byte> bytes;
        readonly string file;
        Utf8JsonReader reader;
        int line = 1, counted;

        internal Walk(ReadOnlySpan<byte> all, string file)
        {
            this.file = file;
            bytes = all.StartsWith(Mark) ? all[Mark.Length..] : all;
            reader = new Utf8JsonReader(bytes, new JsonReaderOptions
            {
                CommentHandling = JsonCommentHandling.Skip,
                AllowTrailingCommas = true,
                MaxDepth = 256,
            });
        }

        internal SourceValue Run()
        {
            reader.Read();
            SourceValue all = Value();
            // Finds what stands behind the end.
            reader.Read();
            return all;
        }

        SourceValue Value()
        {
            int start = (int)reader.TokenStartIndex;
            line += bytes[counted..start].Count((byte)'\n');
            counted = start;
            int at = line;
            return new SourceValue(reader.TokenType switch
            {
                JsonTokenType.StartObject => Members(),
                JsonTokenType.StartArray => Items(),
                JsonTokenType.String => reader.GetString(),
                JsonTokenType.Number => reader.GetDouble(),
                JsonTokenType.True => true,
                JsonTokenType.False => false,
                _ => null,
            }, file, at);
        }

        List<KeyValuePair<string, SourceValue>> Members()
        {
            var members = new List<KeyValuePair<string, SourceValue>>();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
            {
                string key = reader.GetString()!;
                reader.Read();
                SourceValue value = Value();
                if (members.Exists(m => m.Key == key))
                    value.Complain($"'{key}' stands here twice; the first counts");
                else
                    members.Add(new(key, value));
            }
            return members;
        }

        List<SourceValue> Items()
        {
            var items = new List<SourceValue>();
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                items.Add(Value());
            return items;
        }
    }
}
