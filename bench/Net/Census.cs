using System.Text.RegularExpressions;
using LastCamp.Game.App;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Now and then, holds every single value that the rules keep against those of another peer, also what no record names.</summary>
sealed partial class Census(int from, Census? other = null)
{
    // A large battle has a hundred thousand values, so only the newest are kept.
    const int Apart = 15, Kept = 12, Shown = 400;

    readonly Dictionary<int, Dictionary<string, string>> frames = [];
    readonly SortedDictionary<string, (string First, int Times)> kinds = [];
    readonly HashSet<string> own = [];
    int compared;

    public void Start() => GameLooper.AddLogicUpdate(_ => Take());

    public void Tell()
    {
        foreach ((string kind, (string first, int times)) in kinds.Take(Shown))
            Console.WriteLine($"  {times,6} {kind}: {first}");
    }

    void Take()
    {
        int frame = ObjManager.CurrRenderFrameId;
        if (!GameSettings.isMultiplayer || frame < from || frame % Apart != 0)
            return;
        var now = new Dictionary<string, string>();
        InnerState.Save(new SharedThings(), (path, value) => now[path] = value?.ToString() ?? "nothing");
        // What the own player does ahead of the server is his.
        own.UnionWith([$"Player {GameSceneManager.Instance!.MypvpId}", $"CharData {GameSceneManager.Instance!.MypvpId}"]);
        foreach (Item item in ObjManager.Instance.GetItemOnList().Concat(ObjManager.Instance.GetWeaponOnList()).Where(static i => i.ownerPlayer?.charData.isMyPlayer == true))
            own.Add($"{item.GetType().Name} {item.getItemPvpId()}");
        frames[frame] = now;
        frames.Remove(frame - Kept * Apart);
        if (other is null)
            return;
        own.UnionWith(other.own);
        foreach (int both in frames.Keys.Where(f => f > compared && other.frames.ContainsKey(f)))
        {
            Compare(both, other.frames[both], frames[both]);
            compared = both;
        }
    }

    void Compare(int frame, Dictionary<string, string> there, Dictionary<string, string> here)
    {
        foreach (string path in here.Keys.Union(there.Keys))
        {
            string his = there.GetValueOrDefault(path, "missing"), mine = here.GetValueOrDefault(path, "missing");
            if (his == mine || own.Contains(path[..Math.Max(0, path.IndexOf('.'))]) || (his, mine) is ("nothing", "missing") or ("missing", "nothing"))
                continue;
            // Of what only one side has, the name is enough.
            string kind = Numbers().Replace(his == "missing" || mine == "missing" ? path[..(path.LastIndexOf(']') + 1)] : path, "");
            kinds[kind] = kinds.TryGetValue(kind, out (string First, int Times) before) ? (before.First, before.Times + 1) : ($"frame {frame}, {path}: {his}, {mine}", 1);
        }
    }

    [GeneratedRegex(@"[\d\[\]]+")]
    private static partial Regex Numbers();
}
