using System.Reflection;

namespace LastCamp.Engine;

/// <summary>A peer's shaders by name: those inside the engine, and any that content adds.</summary>
sealed class ShaderLibrary
{
    const string Folder = "shaders/";

    readonly Dictionary<string, Shader> byName = [];
    readonly Dictionary<string, string> texts = [];

    public ShaderLibrary()
    {
        Assembly engine = typeof(ShaderLibrary).Assembly;
        foreach (string name in engine.GetManifestResourceNames())
        {
            if (!name.StartsWith(Folder, StringComparison.Ordinal))
                continue;
            using var reader = new StreamReader(engine.GetManifestResourceStream(name)!);
            Add(Path.GetFileNameWithoutExtension(name[Folder.Length..]), reader.ReadToEnd());
        }
    }

    internal IEnumerable<Shader> All => byName.Values;

    internal Shader? Find(string name) => byName.GetValueOrDefault(name);

    internal List<Shader> Add(string file, string text)
    {
        texts[file] = text;
        List<Shader> made = ShaderText.Read(text);
        foreach (Shader shader in made)
            byName[shader.Name] = shader;
        return made;
    }

    /// <summary>The form of ".shader" files: the name of the one meant, the name of its text for others, then the text.</summary>
    internal static byte[] Write(string name, string file, string text) => System.Text.Encoding.UTF8.GetBytes($"{name}\n{file}\n{text}");

    internal Shader? Load(byte[] bytes)
    {
        string[] parts = System.Text.Encoding.UTF8.GetString(bytes).Split('\n', 3);
        if (parts.Length < 3)
        {
            Log.Write(Level.Error, "This is no shader, or it is damaged");
            return null;
        }
        if (texts.GetValueOrDefault(parts[1]) != parts[2])
            Add(parts[1], parts[2]);
        return Find(parts[0]);
    }

    /// <summary>Whether a shader brings in a text, itself or through others.</summary>
    internal bool Includes(Shader shader, string file) => Compose(shader, []).Contains(texts[file].ReplaceLineEndings("\n"), StringComparison.Ordinal);

    internal string Compose(Shader shader, IEnumerable<string> words) => ShaderText.Compose(shader.Source, words, texts.GetValueOrDefault);
}
