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

    internal Shader? Add(string file, string text)
    {
        texts[file] = text;
        if (ShaderText.Read(text) is not { } shader)
            return null;
        byName[shader.Name] = shader;
        return shader;
    }

    internal string Compose(Shader shader, IEnumerable<string> words) => ShaderText.Compose(shader.Source, words, texts.GetValueOrDefault);
}
