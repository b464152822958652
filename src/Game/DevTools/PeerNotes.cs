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

    // What is only seen or heard, and what only the server draws, may differ.
    static ReadOnlySpan<int> SharedStreams => [GameEnum.RandomType.BattleScenes, GameEnum.RandomType.Ravlen, GameEnum.RandomType.AirDrop, GameEnum.RandomType.PoisonCircle];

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
        Dictionary<(string What, int Id), IMessage> now = Write();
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
                continue;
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

    static Dictionary<(string, int), IMessage> Write()
    {
        var all = new Dictionary<(string, int), IMessage>();
        ObjManager objects = ObjManager.Instance;
        foreach (Player player in objects.GetCharOnList())
            all[("player", player.charData.PvpId)] = Of(player);
        foreach (Weapon weapon in objects.GetWeaponOnList())
        {
            var gun = weapon as Gun;
            all[("weapon", weapon.getItemPvpId())] = new RePlayWeaponDataInfo
            {
                ItemId = weapon.getItemId(),
                CurrentMagzine = gun?.gunD.CurrentMagzine ?? 0,
                CurrentBackMagzine = gun?.gunD.CurrentBackMagzine ?? 0,
                IsOnGround = weapon.itemData.isOnGround,
                LocalPos = IsCarried(weapon) ? null : Kept.Write(weapon.nodeTrans.Position, null),
            };
        }
        // What has no number belongs to a gun or to a skill.
        foreach (Item item in objects.GetItemOnList().Where(static i => i.getItemPvpId() != 0))
        {
            all[("item", item.getItemPvpId())] = new RePlayItemDataInfo
            {
                ItemId = item.getItemId(),
                Count = item.getItemCount(),
                IsOnGround = item.itemData.isOnGround,
                LocalPos = IsCarried(item) ? null : Kept.Write(item.nodeTrans.Position, null),
            };
        }
        foreach (BattleBuilding building in objects.GetBuildingOnList())
        {
            all[("building", building.getBuildingPvpId())] = new RePlayBuildingDataInfo
            {
                LocalPos = Kept.Write(building.nodeTrans.Position, null),
                IsOpen = building.buildingData.isOpen,
                IsCanOpen = building.buildingData.isCanOpen,
            };
        }
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
            all[("camp", camp.Camp)] = new RePlayCampDataInfo { KillTimes = camp.KillTimes };
        foreach (PlayerBattleInfo info in BattleData.Instance.players.Values)
        {
            var score = new RePlayPlayerBattleDataInfo();
            info.Save(score);
            // Only the server counts it down.
            score.ReviveTime = 0;
            // Those who left come last, also behind people whom a client knows before they enter.
            if (info.Status == PlayerBattleStatus.Exited)
                score.ScoreOrder = score.ScoreTeamOrder = score.ScoreCampOrder = 0;
            all[("score", info.PvpId)] = score;
        }
        for (int i = 0; i < PoisonCircleManager.Instance?.circles.Count; i++)
        {
            PoisonCircle zone = PoisonCircleManager.Instance.circles.GetAt(i).Value;
            all[("zone", zone.ID)] = new RePlayPoisonCircleDataInfo
            {
                Status = (int)zone.Status,
                Index = zone.CurrentIndex,
                OutterCenterX = Bits(zone.OutterCenter.X),
                OutterCenterZ = Bits(zone.OutterCenter.Z),
                OutterRadius = Bits(zone.OutterRadius),
                InnerCenterX = Bits(zone.InnerCenter.X),
                InnerRadius = Bits(zone.InnerRadius),
            };
        }
        foreach (int stream in SharedStreams)
            all[("stream", stream)] = new BattleCmdMsg { Value1 = RandomSeed.inst.GetSeedIndex(stream) };
        all[("phase", 0)] = new RePlayLogicDataInfo { Phase = (int)BattleManager.Instance!.BattlePhase };
        return all;
    }

    static RePlayCharDataInfo Of(Player player)
    {
        var copy = new RePlayCharData();
        copy.initData(player.charData, player);
        RePlayCharDataInfo record = copy.Record;
        // Marks are there for those who see them.
        for (int i = record.BuffdataList.Count - 1; i >= 0; i--)
        {
            if (ExcelData.Buff.Find(record.BuffdataList[i].BuffDataId)?.Type1 == (int)GameEnum.BuffPropType.DeBuffPersp)
                record.BuffdataList.RemoveAt(i);
        }
        // What a bot has in mind is known only to the server.
        record.AFCPos = null;
        record.MovePartData = new RePlayMovePartDataInfo();
        player.GetMovePart().Save(record.MovePartData);
        record.CurState = player.GetCurStateID();
        record.CameraCtrlPos = Kept.Write(player.cameraCtrl.Node.Position, null);
        Q look = player.cameraCtrl.Node.LocalRotation;
        record.CameraCtrlLocalRotate = new ReQuaternion { X = look.X, Y = look.Y, Z = look.Z, W = look.W };
        record.UseActivePos = player.weaponSystem.UseActivePos;
        record.BagPartData = new RePlayBagPartDataInfo();
        foreach (Item? item in player.GetBagPart().itemBag)
            record.BagPartData.ItemBag.Add(item?.getItemPvpId() ?? 0);
        return record;
    }

    /// <summary>The server promises a thing to somebody a frame before he has it.</summary>
    static bool IsCarried(Item item) => item.hasOwner() && !item.itemData.isOnGround;

    static int Bits(float value) => BitConverter.SingleToInt32Bits(value);
}
