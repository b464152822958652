using System.Diagnostics;

namespace LastCamp.Game.DevTools;

/// <summary>
/// Writes down in every logic frame what all peers of a battle should agree about. A client's notes are held against those of the server,
/// which has run each frame before. Left out is what a client does ahead: his own character, and what it carries.
/// </summary>
public sealed class PeerNotes
{
    const int Shown = 12;

    /// <summary>Frames in which a thing falls from the hands of the own player. Then the server says where it lies.</summary>
    const int Fall = 45;

    readonly PeerNotes? server;
    readonly Dictionary<int, Dictionary<(string What, int Id), IMessage>> frames = [];
    readonly Dictionary<string, (string First, int Rows)> kinds = [];
    readonly Dictionary<int, int> carried = []; // by the own player: when last
    readonly Action<float> pass;

    /// <summary>Notes a server's battle, or compares a client's with it.</summary>
    public PeerNotes(PeerNotes? server = null)
    {
        this.server = server;
        pass = OnPass;
    }

    /// <summary>Things compared, one for each of them and each frame.</summary>
    public int Rows { get; private set; }

    public int DifferingRows { get; private set; }

    /// <summary>What the notes themselves have cost.</summary>
    public TimeSpan Spent { get; private set; }

    /// <summary>The first difference of each kind, readable, and how many rows show it first.</summary>
    public IEnumerable<string> Differences => kinds.Values.Take(Shown).Select(static k => $"{k.First} ({k.Rows} rows)");

    /// <summary>Lets go of the notes that everybody has compared.</summary>
    public void Clear() => frames.Clear();

    public void Start() => GameLooper.AddLogicUpdate(pass);
    public void Stop() => GameLooper.RemoveLogicUpdate(pass);

    void OnPass(float dt)
    {
        // The stage behind the menus has frames of its own, and who has just left a battle knows nothing of it any more.
        // What is only caught up with isn't compared either, so that a latecomer's time is his own.
        if (!GameSettings.isMultiplayer || SyncClientGameFrame.CatchesUp || BattleManager.Instance?.BattleScene is null || BattleData.Instance.players.Count == 0)
            return;
        long began = Stopwatch.GetTimestamp();
        Take();
        Spent += Stopwatch.GetElapsedTime(began);
    }

    void Take()
    {
        Dictionary<(string What, int Id), IMessage> now = SharedState.Write();
        int frame = ObjManager.CurrRenderFrameId;
        if (server is null)
            Keep(frame, now);
        else if (server.frames.TryGetValue(frame, out Dictionary<(string What, int Id), IMessage>? there))
            Compare(frame, there, now);
    }

    /// <summary>Most things of a battle rest. Each is kept once for all frames in which it does.</summary>
    void Keep(int frame, Dictionary<(string What, int Id), IMessage> now)
    {
        frames[frame] = now;
        foreach (((string What, int Id) name, IMessage state) in frames.GetValueOrDefault(frame - 1) ?? [])
        {
            if (state.Equals(now.GetValueOrDefault(name)))
                now[name] = state;
        }
    }

    void Compare(int frame, Dictionary<(string What, int Id), IMessage> there, Dictionary<(string What, int Id), IMessage> here)
    {
        foreach (((string what, int id), IMessage state) in there)
        {
            if (IsOwn(frame, what, id))
            {
                CompareBody(frame, id, state, here.GetValueOrDefault((what, id)));
                continue;
            }
            Rows++;
            if (!here.TryGetValue((what, id), out IMessage? own))
                Note(frame, what, id, "is missing");
            else if (!own.Equals(state) && RecordDiff.First(state, own) is { } difference)
                Note(frame, what, id, difference);
        }
        foreach ((string what, int id) in here.Keys)
        {
            // Whoever logs in is known before the frame in which he enters.
            if (what is not ("score" or "camp") && !there.ContainsKey((what, id)) && !IsOwn(frame, what, id))
                Note(frame, what, id, "is only here");
        }
    }

    /// <summary>The own player is ahead until he dies. Then he falls alike everywhere.</summary>
    void CompareBody(int frame, int id, IMessage there, IMessage? here)
    {
        if (there is not RePlayCharDataInfo { CurState: GameEnum.CharState.Char_Dead } body || here is not RePlayCharDataInfo { CurState: GameEnum.CharState.Char_Dead } own)
            return;
        Rows++;
        if (RecordDiff.First(body.CharPos, own.CharPos) is { } difference)
            Note(frame, "body", id, difference);
    }

    void Note(int frame, string what, int id, string difference)
    {
        DifferingRows++;
        string kind = what + " " + difference.Split(':', ' ', '[')[0];
        kinds[kind] = kinds.TryGetValue(kind, out (string First, int Rows) before) ? (before.First, before.Rows + 1) : ($"frame {frame}, {what} {id}: {difference}", 1);
    }

    bool IsOwn(int frame, string what, int id)
    {
        if (what == "player")
            return id == GameSceneManager.Instance!.MypvpId;
        if (what is not ("weapon" or "item"))
            return false;
        if (ObjManager.Instance.GetItemByPvpId(id)?.ownerPlayer?.charData.isMyPlayer == true)
            carried[id] = frame;
        return carried.TryGetValue(id, out int last) && frame - last <= Fall;
    }
}
