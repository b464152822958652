using System.Reflection;
using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Buffs;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>
/// Counts what people and bots did in a battle, so that one sees what was compared. People must have done everything that the mode and
/// its map offer.
/// </summary>
sealed class Deeds
{
    static readonly Dictionary<int, string> Keys = typeof(GameEnum.KeyInput).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(f => (int)f.GetRawConstantValue()!, f => f.Name);

    static readonly (string Deed, Func<bool> IsOffered)[] Wanted =
    [
        ("shots", static () => true),
        ("blows", static () => true),
        ("skills", static () => true),
        ("deaths", static () => true),
        ("Ravlen buffs", static () => IsRoyale || Settings.modeType == GameEnum.BattleModeType.TeamMode),
        ("grenades", static () => IsRoyale),
        ("pick-ups", static () => IsRoyale),
        ("revives", static () => IsRoyale),
        ("boards", Has<Board>),
        ("lifts", Has<MoveCube>),
        ("doors", Has<SceneDoor>),
        ("ladders", static () => Any<Collider>(static c => c.Node.Tag == TagHelper.Ladder)),
        ("swims", static () => Any<Collider>(static c => (LayerHelper.WaterLayerMask >> c.Node.Layer & 1) != 0)),
    ];

    readonly SortedDictionary<string, (int People, int Bots)> counts = new(StringComparer.Ordinal), details = new(StringComparer.Ordinal);
    readonly HashSet<(int Player, string Deed)> busy = [];
    readonly Dictionary<int, (Gun? Gun, int Rounds)> magazines = [];
    readonly List<string> offered = [];
    int next, seen;

    static GameSettings Settings => GameSettings.Instance;
    static bool IsRoyale => Settings.modeType == GameEnum.BattleModeType.BattleRoyale;

    /// <summary>Reads the frames that a client has received since the last time.</summary>
    public void Look()
    {
        if (SyncGameFrame.Instance?.GetSyncFrameWindow() is not { } window)
            return;
        for (; next <= window.mMaxValidateFrameIndex; next++)
        {
            foreach (CharBattleCmdList list in window.getValidateFrameData(next) ?? [])
                Count(list);
        }
        if (ObjManager.CurrRenderFrameId == seen)
            return;
        if (seen == 0)
            offered.AddRange(Wanted.Where(static w => w.IsOffered()).Select(static w => w.Deed));
        seen = ObjManager.CurrRenderFrameId;
        List<SceneDoor> doors = [];
        Component.All(doors);
        foreach (Player player in ObjManager.Instance.GetCharOnList())
            Watch(player, doors);
    }

    /// <summary>Prints who did what how often. With details, also each key and order.</summary>
    public void Tell(bool inDetail, bool wantsAll)
    {
        foreach ((string deed, (int people, int bots)) in inDetail ? counts.Concat(details) : counts)
            Console.WriteLine($"  {deed}: people {people}, bots {bots}");
        foreach (string deed in offered.Where(deed => wantsAll && counts.GetValueOrDefault(deed).People == 0))
            Measure.Fail($"Nobody has tried: {deed}");
    }

    /// <summary>What nobody orders.</summary>
    void Watch(Player player, List<SceneDoor> doors)
    {
        const float Doorway = 1;
        CharData data = player.charData;
        int state = player.GetCurStateID();
        V3 at = player.nodeTrans.Position;
        Begins("deaths", state == GameEnum.CharState.Char_Dead);
        Begins("swims", state == GameEnum.CharState.Char_Swimming);
        Begins("ladders", state == GameEnum.CharState.Char_Ladder);
        Begins("lifts", player.nodeTrans.Parent?.GetInParents<MoveCube>() is not null);
        Begins("doors", doors.Exists(door => SimMath.Distance(door.Node.Position, at) < Doorway));
        Begins("flights beside a leader", data.currentBaseAction == GameEnum.ActionLabel.ParachutingFollow);
        Begins("skills", player.GetSkillPart() is { } skills && (IsUsed(skills.ActiveSkill) || IsUsed(skills.UltimateSkill)));
        Begins("Ravlen buffs", player.GetRavlenPart().GetBuffs.Exists(static buff => buff is not null));
        Begins("grenades", player.GetBagPart().itemBag.Exists(static item => item is Grenade { onFire: true }));
        Gun? gun = player.weaponSystem.getActiveGun();
        int rounds = gun?.gunD.CurrentMagzine ?? 0;
        (Gun? before, int had) = magazines.GetValueOrDefault(data.PvpId);
        if (gun == before && rounds < had)
            Add(counts, "shots", data.Is_AI);
        magazines[data.PvpId] = (gun, rounds);

        void Begins(string deed, bool isBusy)
        {
            if (!isBusy)
                busy.Remove((data.PvpId, deed));
            else if (busy.Add((data.PvpId, deed)))
                Add(counts, deed, data.Is_AI);
        }
    }

    void Count(CharBattleCmdList list)
    {
        foreach (BattleCmdMsg m in list.CmdList)
        {
            bool isOrder = list.PvpId == -1, isKey = m.CmdType is SynCmdType.KeyState or SynCmdType.KeyStateClientFirst;
            bool isBot = BattleData.Instance.GetPlayerByPvpId(isOrder ? m.Value1 : list.PvpId)?.IsAI != false;
            Add(details, isKey ? "key " + Keys.GetValueOrDefault(m.Value1, m.Value1.ToString()) : isOrder ? "order " + m.CmdType : m.CmdType.ToString(), isBot);
            string? deed = m.CmdType switch
            {
                SynCmdType.SkillHit when m.Value4 != 0 && (m.Value3 == 0 || ExcelData.MeleeWp.ContainsKey(m.Value3)) => "blows",
                SynCmdType.SyncSpringJump => "boards",
                SynCmdType.KeyState when m.Value1 == GameEnum.KeyInput.PickUp && m.SerValue1 != 0 => "pick-ups",
                SynCmdType.RescueComplete => "revives",
                _ => null,
            };
            if (deed is not null)
                Add(counts, deed, isBot);
        }
    }

    static bool IsUsed(ISkill? skill) => skill is { isActiving: true } or { isCDing: true };

    static bool Has<T>() where T : Component => Any<T>(static _ => true);

    static bool Any<T>(Predicate<T> isWanted) where T : Component
    {
        List<T> all = [];
        Component.All(all);
        return all.Exists(isWanted);
    }

    static void Add(SortedDictionary<string, (int People, int Bots)> to, string name, bool isBot)
    {
        (int people, int bots) = to.GetValueOrDefault(name);
        to[name] = isBot ? (people, bots + 1) : (people + 1, bots);
    }
}
