/*
 * Fits a loaded map's look to the quality tier and binds textures to its materials.
 * ApplySceneQuality keeps the unscaled reflection in reflectionIntensity, where a negative value
 * means that none is kept, and ForgetSceneQuality puts it back. LoadSceneMaterials is a sequence
 * reporting progress up to 1: it loads an XML list, lets ReadBindings match it with the materials
 * that MaterialsOf finds, and then requests the textures.
 */
using System.Xml;

namespace LastCamp.Game.World;

public sealed partial class MapLoader
{
    /// <summary>Lets the map reflect as much as the quality tier allows.</summary>
    void ApplySceneQuality()
    {
        if (IsServer || mapConfig is null)
            return;
        // Taken only once, so that later tier changes scale the map's own value and not a scaled
        // one: 0.8 with factor 0.5 gives 0.4, and a change to factor 1 gives 0.8 again.
        if (reflectionIntensity < 0)
            reflectionIntensity = Look.Reflection;
        int tier = GameQualitySettings.Level;
        float[] factors = mapConfig.EnviromentReflectionFactor;
        // As an unsigned number a negative tier becomes huge, so one comparison covers both ends
        // of the table; a tier outside it leaves the reflection whole.
        Look.Reflection = reflectionIntensity * ((uint)tier < (uint)factors.Length ? factors[tier] : 1);
    }

    /// <summary>The next map weakens its reflections anew, so it must find them whole.</summary>
    void ForgetSceneQuality()
    {
        if (reflectionIntensity >= 0)
            Look.Reflection = reflectionIntensity;
        reflectionIntensity = -1;
    }

    /// <summary>Tiers without baked light must not show any.</summary>
    static void ApplyLightmapSettings(Scene scene)
    {
        if (GameQualitySettings.EnableLightmap)
            return;
        List<Renderer> renderers = ListPool<Renderer>.Get();
        foreach (Node root in scene.Roots)
            root.AllBelow(renderers, inactive: false);
        foreach (Renderer renderer in renderers)
        {
            // Renderers on nodes that aren't static keep whatever lightmap they have.
            if (renderer.Node.Static)
                renderer.Lightmap = new Lightmap();
        }
        ListPool<Renderer>.Release(renderers);
    }

    /// <summary>Gives the scene's materials the textures that a list beside the scene names.</summary>
    IEnumerator<float> LoadSceneMaterials(string path, Scene scene)
    {
        if (IsServer)
        {
            yield return 1;
            yield break;
        }
        bool finished = false;
        string? text = null;
        string name = GetSceneName(path);
        // Requests are filed under the scene's path, by which UnloadRequests finds and releases
        // them.
        AddRequest(path, GameAssetManager.Instance!.LoadAsset<TextFile>($"SceneConfig/{name}/{name}_Materials", found =>
        {
            // Set even when nothing was found, or the loop below would wait for ever.
            finished = true;
            text = (found.Length > 0 ? found[0] as TextFile : null)?.Text;
        }));
        while (!finished)
            yield return 0;
        if (text is null)
            yield break;

        OrderedDictionary<string, List<(Material Material, string Property)>> bindings = ReadBindings(text, MaterialsOf(scene));
        int loaded = 0;
        foreach ((string texture, List<(Material Material, string Property)> users) in bindings)
        {
            AddRequest(path, GameAssetManager.Instance!.LoadAsset<Texture>(texture, found =>
            {
                // Counted before the check for an empty result, so that a missing texture can't
                // hold up the wait for the others.
                loaded++;
                if (found.Length == 0)
                    return;
                foreach ((Material material, string property) in users)
                    material.Set(Shader.Id(property), found[0] as Texture);
                // Steps and shots read the ground's paint, whether it was drawn yet or not.
                if (!Peer.Current.Headless && users.Exists(static u => Shader.Id(u.Property) == ShaderConst.Splatmap_0))
                    (found[0] as Texture)?.Open();
            }));
        }
        // With no bindings the loop is never entered, so nothing is divided by zero. With 3 of 4
        // textures answered it yields 0.75.
        while (loaded < bindings.Count)
            yield return (float)loaded / bindings.Count;
        yield return 1;
    }

    static Dictionary<string, Material> MaterialsOf(Scene scene)
    {
        Dictionary<string, Material> materials = [];
        List<Renderer> renderers = ListPool<Renderer>.Get();
        foreach (Node root in scene.Roots)
            root.AllBelow(renderers, inactive: false);
        foreach (Renderer renderer in renderers)
        {
            foreach (Material? material in renderer.Shared)
            {
                // The list knows materials only by name, so of two different ones with the same
                // name the first found gets the textures. One material shared by several renderers
                // is no clash.
                if (material is not null && !materials.TryAdd(material.Name, material) && materials[material.Name] != material)
                    DebugLog.LogWarning("Two materials have the name", material.Name);
            }
        }
        ListPool<Renderer>.Release(renderers);
        return materials;
    }

    /// <summary>
    /// Grouped by texture path, so that a texture named by several materials is requested once and
    /// then set on each of them.
    /// </summary>
    static OrderedDictionary<string, List<(Material Material, string Property)>> ReadBindings(string text, Dictionary<string, Material> materials)
    {
        OrderedDictionary<string, List<(Material Material, string Property)>> bindings = [];
        var document = new XmlDocument { XmlResolver = null };
        try
        {
            // A document type declaration raises an XmlException here, which ends below like any
            // other malformed text: logged, and with no bindings.
            using var reader = XmlReader.Create(new StringReader(text), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
            document.Load(reader);
        }
        catch (XmlException e)
        {
            DebugLog.LogError("The list of a map's materials can't be read:", e.Message);
            return bindings;
        }
        foreach (XmlElement element in document.SelectNodes("/Materials/Material")!)
        {
            if (!materials.TryGetValue(element.GetAttribute("name"), out Material? material))
                continue;
            foreach (XmlElement texture in element.SelectNodes("Texture")!)
            {
                string path = texture.GetAttribute("path");
                if (!bindings.TryGetValue(path, out List<(Material Material, string Property)>? users))
                    bindings[path] = users = [];
                users.Add((material, texture.GetAttribute("name")));
            }
        }
        return bindings;
    }
}
