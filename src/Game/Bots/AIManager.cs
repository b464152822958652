using System.Globalization;

namespace LastCamp.Game.Bots;

/// <summary>
/// Keeps a mind for each bot and lets them think in turns: every logic frame a part of them, so that no frame has to carry all.
/// Bots think only where the battle is decided; all others see their commands.
/// </summary>
[AutoRegistLua]
public sealed class AIManager : LazySingleton<AIManager>
{
    const int UsualGroups = 4;

    // Half a logic frame: outside battle royale bots take their time.
    const float UsualStep = UsualGroups * 0.033333335f;

    readonly Dictionary<int, BotMind> minds = [];
    int groups = UsualGroups;
    float step = UsualStep;

    /// <summary>The minds in the order in which they were made.</summary>
    public List<BotMind> AIList { get; } = [];

    /// <summary>In how many turns the bots think.</summary>
    public static int AI_UPDATE_FRAME_GAP { get => Instance.groups; set => Instance.groups = Math.Max(1, value); }

    /// <summary>The seconds that a bot counts from one thought to the next.</summary>
    public static float AIfixDeltaTime { get => Instance.step; set => Instance.step = value; }

    public void Init() { }

    /// <summary>Starts a bot's tree, or starts it anew. The first tree stays with its battle id.</summary>
    public void StartAI(Character character)
    {
        CharData data = character.charData;
        if (string.IsNullOrEmpty(data.AITreeName) || data.PvpId == 0)
            return;
        if (DataManager.Instance?.AI_TreeDic.GetValueOrDefault(data.AITreeName) is not { } tree)
        {
            DebugLog.LogError("no AITree ", data.AITreeName);
            return;
        }
        if (!minds.TryGetValue(data.PvpId, out BotMind? mind))
        {
            var node = new Node(data.PvpId.ToString(CultureInfo.InvariantCulture), Node);
            mind = node.Add<BotMind>();
            mind.Take(tree, data.PvpId);
            minds[data.PvpId] = mind;
            AIList.Add(mind);
        }
        mind.Restart();
        mind.Think();
    }

    /// <summary>Breaks off what the bot does; its next start begins at the root.</summary>
    public void StopAI(int PvpId) => minds.GetValueOrDefault(PvpId)?.Stop();

    /// <summary>Holds the bot's thoughts as they are.</summary>
    public void PausedAI(int PvpId) => minds.GetValueOrDefault(PvpId)?.Pause();

    public void ResumeAI(int PvpId) => minds.GetValueOrDefault(PvpId)?.Resume();

    public void RemoveAI(int PvpId)
    {
        if (!minds.Remove(PvpId, out BotMind? mind))
            return;
        AIList.Remove(mind);
        mind.Node.DestroyNow();
    }

    public bool ContainAI(int PvpId) => minds.ContainsKey(PvpId);

    /// <summary>Ends all minds. The next battle begins with the usual turns, whatever the last one was.</summary>
    public void ClearAllAI()
    {
        foreach (BotMind mind in AIList)
            mind.Node.DestroyNow();
        AIList.Clear();
        minds.Clear();
        groups = UsualGroups;
        step = UsualStep;
    }

    public void OnPlayerKilled(KillInfo kill) => StopAI(kill.victimPvpId);

    public void reSetUpdateGroupCount(int group)
    {
        AI_UPDATE_FRAME_GAP = group;
        step = GameSettings.Instance.fixDeltaTime * group;
    }

    /// <summary>Lets those think whose turn it is, at the start of a logic frame.</summary>
    public void DoUpdate()
    {
        for (int i = ObjManager.CurrRenderFrameId % groups; i < AIList.Count; i += groups)
            AIList[i].Think();
    }
}
