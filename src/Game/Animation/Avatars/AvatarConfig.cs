namespace LastCamp.Game.Animation;

/// <summary>Which bones a part of a body follows, for each of its levels of detail.</summary>
public sealed class AvatarConfig
{
    public SkinnedMeshRendererInfo[] lods = [];

    /// <summary>Reads the text that stands beside a part's model; what makes no sense gives no levels.</summary>
    public static AvatarConfig FromJson(string jsonStr)
    {
        var config = new AvatarConfig();
        try
        {
            if (SmallJson.ParseJson(jsonStr)?.AsArray is { } levels)
                config.lods = [.. Enumerable.Range(0, levels.Count).Select(i => Level(levels[i]!))];
        }
        catch (FormatException e)
        {
            DebugLog.LogError("The outfits can't be read:", e.Message);
        }
        return config;
    }

    static SkinnedMeshRendererInfo Level(JsonNode level) => new()
    {
        materials = Texts(level["materials"]),
        bones = Texts(level["bones"]),
        rootBone = level["rootbone"]?.Value,
    };

    static string[] Texts(JsonNode? list) => list?.AsArray is { } texts ? [.. Enumerable.Range(0, texts.Count).Select(i => texts[i]!.Value)] : [];

    public string ToJson(bool bFormat)
    {
        var all = new JsonArray("root");
        for (int i = 0; i < lods.Length; i++)
        {
            var level = new JsonObject("lod" + i);
            level.Add("materials", List("materials", lods[i].materials));
            level.Add("bones", List("bones", lods[i].bones));
            if (lods[i].rootBone is { } root)
                level.Add("rootbone", new JsonNode(root));
            all.Add(level);
        }
        using var text = new StringWriter();
        all.Serialize(text, bFormat ? 0 : -1, space: false);
        return text.ToString();
    }

    static JsonArray List(string name, string[] texts)
    {
        var list = new JsonArray(name);
        foreach (string text in texts)
            list.Add(new JsonNode(text));
        return list;
    }
}
