/*
 * Builds a Material from a parsed source by walking its members and handing each to the helper for
 * its key. A helper tells by its result whether the value fitted, and Read turns a false into a
 * complaint at that value and goes on, so one bad entry doesn't cost the rest. Only a missing
 * shader name gives no material at all.
 */
namespace LastCamp.Engine;

/// <summary>
/// Reads materials: <c>{"shader":"Project/Lit","keywords":[],"values":{"_Gloss":0.5},"textures":{"_Control":"@path"}}</c>.
/// A value is a number or a list of up to four.
/// </summary>
static class MaterialFile
{
    internal static Material? Read(SourceValue source, AssetStore? near)
    {
        if (source["shader"] is not { Text: { } name })
        {
            source.Complain("a material needs a shader");
            return null;
        }
        Shader? shader = Shader.Find(name);
        // A battle server has no shaders.
        if (shader is null && !Peer.Current.Headless)
            source["shader"]!.Complain($"there is no shader '{name}'");
        // An unknown shader still gives a material, with a null shader. The constructor takes the
        // shader's queue first, so a "queue" in the source replaces it.
        var material = new Material(shader);
        foreach ((string key, SourceValue value) in source.Members!)
        {
            bool fits = key switch
            {
                "shader" => true,
                "queue" => Queue(material, value),
                "keywords" => value.Items is { } words && words.All(w => Keyword(material, w)),
                "values" => value.Members is { } values && values.All(v => Set(material, v.Key, v.Value)),
                "textures" => value.Members is { } textures && textures.All(t => Texture(material, t.Key, t.Value, near)),
                _ => false,
            };
            if (!fits)
                value.Complain($"this does not fit '{key}' of a material");
        }
        return material;
    }

    static bool Queue(Material material, SourceValue v)
    {
        material.Queue = (int)(v.Number ?? material.Queue);
        return v.Number is not null;
    }

    static bool Keyword(Material material, SourceValue v)
    {
        if (v.Text is { } word)
            material.Keyword(word, true);
        return v.Text is not null;
    }

    /// <summary>
    /// A number fills only the first place, 0.5 giving (0.5, 0, 0, 0); a list fills as many as it
    /// has, and a fifth item makes it unfit.
    /// </summary>
    static bool Set(Material material, string name, SourceValue v)
    {
        Span<float> four = stackalloc float[4];
        if (v.Number is { } one)
            four[0] = (float)one;
        else if (v.Items is { Count: <= 4 } items && items.All(i => i.Number is not null))
        {
            for (int i = 0; i < items.Count; i++)
                four[i] = (float)items[i].Number!.Value;
        }
        else
            return false;
        material.Set(Shader.Id(name), new V4(four[0], four[1], four[2], four[3]));
        return true;
    }

    static bool Texture(Material material, string name, SourceValue v, AssetStore? near)
    {
        if (v.Text is not ['@', .. string path])
            return false;
        // A headless program accepts the entry but loads and sets nothing.
        if (!Peer.Current.Headless)
            material.Set(Shader.Id(name), Peer.Current.Get<AssetFinder>().Load(path, typeof(Texture), near) as Texture);
        return true;
    }
}
