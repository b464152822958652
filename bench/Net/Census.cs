using System.Text.RegularExpressions;
using LastCamp.Game.App;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Now and then, holds every single value that the rules keep against those of the server, also what no record names.</summary>
sealed partial class Census(int from, Census? server = null)
{
    // A large battle has a hundred thousand values, so only the newest are kept.
    const int Apart = 15, Kept = 12, Shown = 400;

    readonly Dictionary<int, Dictionary<string, string>> frames = [];
    readonly SortedDictionary<string, (string First, int Times)> kinds = [];

    public void Start() => GameLooper.AddLogicUpdate(_ => Take());

    public void Tell()
    {
        foreach ((string kind, (string first, int times)) in kinds.Take(Shown))
            Console.WriteLine($"  {times,6} {kind}: {first}");
    }

    void Take()
    {
        int frame = ObjManager.CurrRenderFrameId;
        if (!GameSettings.isMultiplayer || frame < from || frame % Apart != 0 || (server is not null && !server.frames.ContainsKey(frame)))
            return;
        var now = new Dictionary<string, string>();
        InnerState.Save((path, value) => now[path] = value?.ToString() ?? "nothing");
        if (server is null)
        {
            frames[frame] = now;
            frames.Remove(frame - Kept * Apart);
            return;
        }
        // What the own player does ahead of the server is his.
        HashSet<string> own = [$"Player {GameSceneManager.Instance!.MypvpId}", $"CharData {GameSceneManager.Instance!.MypvpId}"];
        foreach (Item item in ObjManager.Instance.GetItemOnList().Concat(ObjManager.Instance.GetWeaponOnList()).Where(static i => i.ownerPlayer?.charData.isMyPlayer == true))
            own.Add($"{item.GetType().Name} {item.getItemPvpId()}");
        foreach (string path in now.Keys.Union(server.frames[frame].Keys))
        {
            string there = server.frames[frame].GetValueOrDefault(path, "missing");
            if (own.Contains(path[..Math.Max(0, path.IndexOf('.'))]))
                continue;
            string here = now.GetValueOrDefault(path, "missing");
            if (here == there || (there, here) is ("nothing", "missing") or ("missing", "nothing"))
                continue;
            string kind = Numbers().Replace(path, "");
            kinds[kind] = kinds.TryGetValue(kind, out (string First, int Times) before) ? (before.First, before.Times + 1) : ($"frame {frame}, {path}: {there}, {here}", 1);
        }
    }

    [GeneratedRegex(@"[\d\[\]]+")]
    private static partial Regex Numbers();
}
