/*
 * Reads JSON text into a tree of JsonNode and writes such a tree to a file. ParseJson makes a new
 * Parser for each text, and Run hands its characters to Read one by one. They gather in token,
 * which becomes the name at a colon and a value at a comma or closing bracket. The stack holds the
 * containers still open, and current is the one being filled. Values are stored as String nodes
 * whatever they look like, for the caller to read through AsInt and the like.
 */
using System.Globalization;
using System.Text;

namespace LastCamp.Game.Core;

/// <summary>Reads and writes small JSON files, and forgives much: missing quotes, a wrong closing bracket, a missing end.</summary>
public static class SmallJson
{
    /// <summary>The tree of a text, or null for one without brackets. Throws a <see cref="FormatException"/> for a text that makes no sense.</summary>
    public static JsonNode? ParseJson(string text) => new Parser(text.Trim()).Run();

    /// <summary>Writes a tree to a file.</summary>
    public static void Serialize(JsonNode node, string path, bool bFormat)
    {
        // This is checked before the writer is made, since opening it would empty a file already
        // at that path.
        if (node is not (JsonObject or JsonArray))
            throw new InvalidCastException("Only an object or an array can be a file.");
        using var writer = new StreamWriter(path, append: false, new UTF8Encoding(encoderShouldEmitUTF8Identifier: false));
        // Level 0 starts indented output at the left edge; -1 makes all of it compact.
        node.Serialize(writer, bFormat ? 0 : -1, space: false);
    }

    sealed class Parser(string text)
    {
        readonly StringBuilder token = new();
        readonly Stack<JsonNode> open = new();
        /// <summary>
        /// Null until the first bracket. When the outermost container closes, this stays on it, and
        /// Run returns it.
        /// </summary>
        JsonNode? current;
        string name = "";
        bool quoted;
        int at;

        internal JsonNode? Run()
        {
            for (; at < text.Length; at++)
                Read(text[at]);
            // Open quotes at the end are an error, open brackets are not.
            return quoted ? throw new FormatException("JSON Parse: Quotation marks seems to be messed up.") : current;
        }

        void Read(char c)
        {
            switch (c)
            {
                // Line breaks are dropped even within quotes, because this case comes before the
                // one for quoted text.
                case '\r' or '\n':
                    break;
                case '"':
                    quoted = !quoted;
                    break;
                case '\\':
                    ReadEscape();
                    break;
                // The order of cases matters. Ordinary characters are always taken, and within
                // quotes so are spaces, colons, commas and brackets; thus "a:b" can be a name.
                // Outside quotes those marks go on to the cases below, and spaces and tabs match
                // none and are skipped.
                case not (' ' or '\t' or ':' or ',' or '[' or '{' or ']' or '}'):
                case var _ when quoted:
                    token.Append(c);
                    break;
                case ':':
                    name = token.ToString();
                    token.Clear();
                    break;
                case ',':
                    Store(name);
                    break;
                case '[' or '{':
                    Open(c == '[' ? new JsonArray(name.Trim()) : new JsonObject(name.Trim()));
                    break;
                case ']' or '}':
                    Close();
                    break;
            }
        }

        void Open(JsonNode container)
        {
            // The new container is attached while current is still its parent. An array takes it
            // without a name, and for the outermost one there is no parent to attach it to.
            if (current is JsonArray)
                current.Add(container);
            else if (container.Name.Length > 0)
                current?.Add(container.Name, container);
            open.Push(container);
            current = container;
            token.Clear();
            name = "";
        }

        void Close()
        {
            // The kind of bracket isn't compared, so ] also closes an object; only a bracket with
            // nothing left to close throws.
            if (!open.TryPop(out _))
            {
                Log.Write(Level.Error, $"This is no readable JSON: {text}");
                throw new FormatException("JSON Parse: Too many closing brackets");
            }
            // No comma follows the last value, so it is stored here, before current moves out: in
            // {"a":[1,2]} the 2 must still go to the array.
            Store(name.Trim());
            if (open.TryPeek(out JsonNode? outer))
                current = outer;
        }

        void Store(string key)
        {
            // After a closing bracket the token is empty, so the comma in [[1],2] adds nothing
            // between the two elements.
            if (token.Length > 0)
            {
                if (current is JsonArray)
                    current.Add(new JsonNode(token.ToString()));
                else if (key.Length > 0)
                    (current ?? throw new FormatException("JSON Parse: a value outside of all brackets")).Add(key, new JsonNode(token.ToString()));
            }
            token.Clear();
            name = "";
        }

        void ReadEscape()
        {
            // The index is shared with the loop in Run, so the character after the backslash is
            // used up here and Read never sees it: an escaped quote doesn't end the text. Outside
            // quotes both characters are dropped.
            at++;
            if (!quoted)
                return;
            if (at >= text.Length)
                throw new FormatException("JSON Parse: the text ends within an escape");
            token.Append(text[at] switch
            {
                'b' => '\b',
                'f' => '\f',
                'n' => '\n',
                'r' => '\r',
                't' => '\t',
                'u' => ReadCode(),
                char other => other,
            });
        }

        char ReadCode()
        {
            // The index stands on the u, so the digits are at the next four places, and the last
            // of them must still lie within the text.
            if (at + 4 >= text.Length || !ushort.TryParse(text.AsSpan(at + 1, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out ushort code))
                throw new FormatException("JSON Parse: an escape is not of four hexadecimal digits");
            at += 4;
            return (char)code;
        }
    }
}
