using System.Globalization;

namespace LastCamp.Engine;

/// <summary>
/// Reads shader files. Lines that begin with "//:" tell what the engine must know: the shader's name, its queue,
/// how it blends. Lines like <c>#include "light"</c> bring in another file once.
/// </summary>
static class ShaderText
{
    internal const string Told = "//:";

    /// <summary>One shader for each name that the text gives itself; none for a file that only serves others.</summary>
    internal static List<Shader> Read(string text)
    {
        List<string> names = [];
        string[] keywords = [];
        int queue = 2000;
        Dictionary<int, V4> defaults = [];
        var state = new DrawState();
        foreach (string line in text.Split('\n'))
        {
            if (!line.StartsWith(Told, StringComparison.Ordinal))
                continue;
            string[] words = line[Told.Length..].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            switch (words)
            {
                case ["shader" or "also", ..]:
                    names.Add(string.Join(' ', words[1..]).Trim('"'));
                    break;
                case ["queue", var number] when int.TryParse(number, out int n):
                    queue = n;
                    break;
                case ["keywords", ..]:
                    keywords = words[1..];
                    break;
                case ["blend", "mix"]:
                    (state.Source, state.Target, state.WriteDepth) = (Blend.SourceAlpha, Blend.NotSourceAlpha, false);
                    break;
                case ["blend", "glow"]:
                    (state.Source, state.Target, state.WriteDepth) = (Blend.One, Blend.NotSourceAlpha, false);
                    break;
                case ["blend", "add"]:
                    (state.Source, state.Target, state.WriteDepth) = (Blend.SourceAlpha, Blend.One, false);
                    break;
                case ["cull", var side] when Enum.TryParse(side, ignoreCase: true, out Cull cull):
                    state.Cull = cull;
                    break;
                case ["depth", var compare] when Enum.TryParse(compare, ignoreCase: true, out Compare depth):
                    state.Depth = depth;
                    state.WriteDepth &= depth != Compare.Off;
                    break;
                case ["depth", "keep"]:
                    state.WriteDepth = false;
                    break;
                case ["stencil", var compare, var value] when Enum.TryParse(compare, ignoreCase: true, out Compare test) && byte.TryParse(value, out byte v):
                    (state.Stencil, state.StencilValue) = (test, v);
                    break;
                case ["stencil", "once", var value] when byte.TryParse(value, out byte v):
                    (state.Stencil, state.StencilValue, state.WriteStencil) = (Compare.NotEqual, v, true);
                    break;
                case ["stencil", "mark", var value] when byte.TryParse(value, out byte v):
                    (state.Stencil, state.StencilValue, state.WriteStencil) = (Compare.Always, v, true);
                    break;
                case ["value", var property, .. var numbers]:
                    float[] v4 = [.. numbers.Select(n => float.TryParse(n, CultureInfo.InvariantCulture, out float f) ? f : 0), 0, 0, 0, 0];
                    defaults[Shader.Id(property)] = new V4(v4[0], v4[1], v4[2], v4[3]);
                    break;
                case ["color", "off"]:
                    state.WriteColor = false;
                    break;
                default:
                    Log.Write(Level.Error, $"The shader {names.FirstOrDefault()} tells something unknown: {line}");
                    break;
            }
        }
        return [.. names.Select(name => new Shader { Name = name, Source = text, Queue = queue, State = state, Keywords = keywords, Defaults = defaults })];
    }

    /// <summary>The whole text for the driver: defined words, then everything it includes.</summary>
    internal static string Compose(string text, IEnumerable<string> words, Func<string, string?> find)
    {
        var whole = new System.Text.StringBuilder("#version 410 core\n");
        foreach (string word in words)
            whole.Append("#define ").Append(word).Append('\n');
        Add(whole, text, find, []);
        return whole.ToString();
    }

    static void Add(System.Text.StringBuilder whole, string text, Func<string, string?> find, HashSet<string> known)
    {
        foreach (string line in text.Split('\n'))
        {
            if (!line.StartsWith("#include", StringComparison.Ordinal))
            {
                whole.Append(line.TrimEnd('\r')).Append('\n');
                continue;
            }
            string name = line["#include".Length..].Trim().Trim('"');
            if (!known.Add(name))
                continue;
            if (find(name) is { } included)
                Add(whole, included, find, known);
            else
                Log.Write(Level.Error, $"There is no shader text called {name}");
        }
    }
}
