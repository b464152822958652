using System.Collections;
using System.Diagnostics;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    /// <summary>Into how many steps the progress bar divides the making of shaders.</summary>
    public const int ShaderProgressTotal = 50;

    const string ShaderBundle = "shaders", Casters = "_ShadowCaster", Receivers = "_ReceiveShadow", Grass = "Grass_";

    Dictionary<string, Shader>? assetBundleShader;

    Bundle? Shaders => GetLoadedAssetBundle(ShaderBundle)?.assetBundle;

    /// <summary>A shader by its name; none before their bundle is loaded.</summary>
    public Shader? FindShader(string name)
    {
        if (assetBundleShader is null)
        {
            if (Shaders is not { } bundle)
                return null;
            assetBundleShader = [];
            foreach (Shader shader in bundle.LoadAll<Shader>())
                assetBundleShader[shader.Name] = shader;
        }
        return assetBundleShader.GetValueOrDefault(name);
    }

    public void ClearShaderCache() => assetBundleShader = null;

    /// <summary>
    /// Loads all shaders and makes those ready that the quality tier uses, one a frame, so that the first fight does not wait for them.
    /// The callback gets every number from 1 to 50 once.
    /// </summary>
    public IEnumerator LoadAllShadersAsync(Action<int> step)
    {
        if (GetLoadedAssetBundle(ShaderBundle) is null)
            yield return LoadBundleInRoutine(ShaderBundle, BundleLoadType.Default, clearOtherCacheVersion: false, retryNoCache: true);
        if (Shaders is not { } bundle)
            yield break;
        foreach (string path in bundle.Paths)
        {
            if (!path.EndsWith(".shader", StringComparison.OrdinalIgnoreCase))
                continue;
            bundle.Load<Shader>(path);
            yield return null;
        }
        bool shadows = GameQualitySettings.RealtimeShadow.Support, grass = GameQualitySettings.GrassEnabled.Support;
        ShaderSet[] sets = bundle.LoadAll<ShaderSet>();
        yield return null;

        int last = 0;
        for (int i = 0; i < sets.Length; i++)
        {
            string name = sets[i].Name;
            bool wanted = (shadows || !(EndsWith(name, Casters) || EndsWith(name, Receivers))) && (grass || !StartsWith(name, Grass));
            if (wanted && !sets[i].Warmed)
                Warm(sets[i]);
            int target = (int)((i + 1) * (double)ShaderProgressTotal / sets.Length);
            while (last < target)
                step(++last);
            yield return null;
        }
        while (last < ShaderProgressTotal)
            step(++last);
        yield return null;
    }

    /// <summary>The same at once, whatever the tier.</summary>
    public void LoadAllShaders()
    {
        if (Shaders is not { } bundle)
            return;
        bundle.LoadAll<Shader>();
        foreach (ShaderSet set in bundle.LoadAll<ShaderSet>())
        {
            if (!set.Warmed)
                set.Warm();
        }
    }

    static void Warm(ShaderSet set)
    {
        // Only the log learns how long it took.
#pragma warning disable RS0030
        long start = Stopwatch.GetTimestamp();
        set.Warm();
        double taken = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
#pragma warning restore RS0030
        Engine.Log.Write(Level.Info, $"Prepared the shaders of {set.Name} in {taken:0} ms");
    }

    static bool EndsWith(string name, string end) => name.EndsWith(end, StringComparison.Ordinal);
}
