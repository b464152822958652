using System.Reflection;
using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.World;
using ProtoNet;

namespace LastCamp.Bench;

/// <summary>Counts what people and bots did in a battle, so that one sees what was compared.</summary>
sealed class Deeds
{
    const float Leap = 5;

    static readonly Dictionary<int, string> Keys = typeof(GameEnum.KeyInput).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(f => (int)f.GetRawConstantValue()!, f => f.Name);

    static readonly Dictionary<int, string> States = typeof(GameEnum.CharState).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(f => (int)f.GetRawConstantValue()!, f => f.Name);

    readonly SortedDictionary<string, (int People, int Bots)> counts = new(StringComparer.Ordinal);
    readonly Dictionary<int, V3> places = [];
    int next, seen;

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
        seen = ObjManager.CurrRenderFrameId;
        foreach (Player player in ObjManager.Instance.GetCharOnList())
            Watch(player);
    }

    public void Tell()
    {
        foreach ((string deed, (int people, int bots)) in counts)
            Console.WriteLine($"  {deed}: people {people}, bots {bots}");
    }

    /// <summary>What nobody orders: how many frames somebody spends on a lift, in the water or on a ladder.</summary>
    void Watch(Player player)
    {
        bool isBot = player.charData.Is_AI;
        Add("frames " + States.GetValueOrDefault(player.GetCurStateID()), isBot);
        if (player.nodeTrans.Parent?.GetInParents<MoveCube>() is not null)
            Add("frames on a lift", isBot);
        V3 at = player.nodeTrans.Position;
        if (places.TryGetValue(player.charData.PvpId, out V3 before) && SimMath.Distance(before, at) > Leap)
            Add("leaps through a portal or into a new life", isBot);
        places[player.charData.PvpId] = at;
    }

    void Count(CharBattleCmdList list)
    {
        bool isBot = BattleData.Instance.GetPlayerByPvpId(list.PvpId)?.IsAI != false;
        foreach (BattleCmdMsg m in list.CmdList)
        {
            bool isKey = m.CmdType is SynCmdType.KeyState or SynCmdType.KeyStateClientFirst;
            string name = isKey ? "key " + Keys.GetValueOrDefault(m.Value1, m.Value1.ToString()) : list.PvpId == -1 ? "order " + m.CmdType : m.CmdType.ToString();
            Add(name, isBot);
        }
    }

    void Add(string name, bool isBot)
    {
        (int people, int bots) = counts.GetValueOrDefault(name);
        counts[name] = isBot ? (people, bots + 1) : (people + 1, bots);
    }
}
