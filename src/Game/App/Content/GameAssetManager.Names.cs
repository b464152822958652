using System.Collections.Immutable;

namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    static ImmutableArray<string> OneBundleEach { get; } = ["Scene/", "Scenes/Models/", "HLOD/", "Gun/", "Ani/Expression"];

    /// <summary>The bundle that holds an asset path. The content builder packs by this same rule.</summary>
    public static string GetBundleNameByPath(string path)
    {
        if (StartsWith(path, "Avatar/") || StartsWith(path, "NAvatar/"))
        {
            string[] parts = path.Split('/');
            return parts.Length < 4 ? FlatName(path) : $"{parts[0]}_{parts[3]}".ToLowerInvariant();
        }
        if (StartsWith(path, "Scenes/Models/Textures/"))
        {
            // Pictures of one model lie together: what follows the last underscore tells them apart.
            int underscore = path.LastIndexOf('_');
            return FlatName(underscore > path.LastIndexOfAny(['/', '\\']) ? path[..underscore] : path);
        }
        foreach (string start in OneBundleEach)
        {
            if (StartsWith(path, start))
                return FlatName(path);
        }

        string folder = path[..Math.Max(0, path.LastIndexOf('/'))];
        return FlatName(StartsWith(path, "SceneConfig/") ? WithoutRole(WithoutRole(folder, "Server"), "Client") : folder);
    }

    /// <summary>The bundle that holds what lies in a folder.</summary>
    public static string GetBundleNameByFloderPath(string path) =>
        GetBundleNameByPath(path.EndsWith('/') ? path + "Any" : path + "/Any");

    public static string GetAssetNameByPath(string path) => path[(path.LastIndexOfAny(['/', '\\']) + 1)..];

    static bool StartsWith(string path, string start) => path.StartsWith(start, StringComparison.Ordinal);

    static string FlatName(string path) => path.Replace('_', '/', '\\').ToLowerInvariant();

    // The settings of a map lie in one bundle for both roles.
    static string WithoutRole(string folder, string role)
    {
        string trimmed = folder.TrimEnd('/', '\\');
        return trimmed.EndsWith("/" + role, StringComparison.Ordinal) || trimmed.EndsWith("\\" + role, StringComparison.Ordinal)
            ? trimmed[..^(role.Length + 1)]
            : trimmed;
    }
}
