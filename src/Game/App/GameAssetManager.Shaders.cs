/*
 * Looks shaders up by name in a table that the first successful search builds from the loaded
 * bundle.
 */
namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    Dictionary<string, Shader>? assetBundleShader;

    /// <summary>A shader by its name; none before their bundle is loaded.</summary>
    public Shader? FindShader(string name)
    {
        if (assetBundleShader is null)
        {
            // The table stays null here, so a later call tries again.
            if (GetLoadedAssetBundle("shaders")?.assetBundle is not { } bundle)
                return null;
            assetBundleShader = [];
            foreach (Shader shader in bundle.LoadAll<Shader>())
                assetBundleShader[shader.Name] = shader;
        }
        return assetBundleShader.GetValueOrDefault(name);
    }

    /// <summary>
    /// The next search reads the bundle anew.
    /// </summary>
    public void ClearShaderCache() => assetBundleShader = null;
}
