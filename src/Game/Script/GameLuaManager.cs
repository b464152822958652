namespace LastCamp.Game.Script;

/// <summary>Services that scripts call and that no class of their own offers: assets, frame rate, small things of the interface, time.</summary>
[AutoRegistLua]
public static partial class GameLuaManager
{
    const int HighestSlowRate = 30;

    /// <summary>Loads an asset and hands what came to a script function. Kinds are named as their classes are, such as "Template" or "Texture".</summary>
    public static GameAssetRequest? LoadAsset(string path, string kind, LuaFunction? callback, LoadPriority priority = LoadPriority.Normal) =>
        KindOf(kind) is { } type ? GameAssetManager.Instance?.LoadAssetLua(path, type, callback, priority) : null;

    public static GameAssetRequest? LoadAsset(string[] paths, string kind, LuaFunction? callback, LoadPriority priority = LoadPriority.Normal) =>
        KindOf(kind) is { } type ? GameAssetManager.Instance?.LoadAssetLua(paths, type, callback, priority) : null;

    /// <summary>Shaders need no refreshing after a load; scripts may ask all the same.</summary>
    public static void RefreshShader(Node? node) { }

    /// <summary>Where the descriptions of messages lie, for <see cref="ReadBytes"/>.</summary>
    public static string GetProtoBytesPath() => "pb";

    /// <summary>A file that lies among the scripts, or none.</summary>
    public static byte[]? ReadBytes(string path) => LuaFiles.Own.ReadFile(path);

    /// <summary>The own player; none outside of battles.</summary>
    public static Player? MyPlayer => ObjManager.MyPlayer;

    public static int KillMeAtkerPvpId => SyncDeadReplay.instance.LastKillerAtkPvpId;
    public static int KillMeAtkerWeaponItemId => SyncDeadReplay.instance.LastKillerWeaponId;

    public static Player CreatPlayer(string path, Node? node) => ObjManager.Instance.CreatPlayer(path, node, GameEnum.CtrlType.JoyCtrl, PvpId: -1, initIK: true);

    public static Character? CreatMonster(string path, Node? node) =>
        ObjManager.Instance.CreatMonster(path, node, GameEnum.ObjType.Monster, GameEnum.CtrlType.JoyCtrl, PvpId: -1);

    /// <summary>Shows an effect that goes with a player and ends with him.</summary>
    public static EffectBase? AddEffectLinker(Player player, int effectId) => BodyEffects.Hang(player, effectId, bone: null);

    public static EffectBase? AddEffectLinkerHead(Player player, int effectId) => BodyEffects.Hang(player, effectId, HumanBone.Head);

    public static void StopAllShock() => ShockEffectSystem.StopAllShock();
    public static void CancelGray() => CameraEffectManager.CancelGray(duration: 0);

    /// <summary>Puts the address of a battle's log on the clipboard.</summary>
    public static void ShowBattleLog(string battleId) => SetCopyText($"{GameSettings.Instance.battleLogUrl}/web/api/log?id={Uri.EscapeDataString(battleId)}");

    public static void SetFixFrameRate(int rate)
    {
        GameSettings.Instance.FrameRate = rate;
        GameSettings.Instance.ResetFrame();
        if (!GameSettings.IsServerPort)
            SyncGameFrame.Instance?.DriftFactor = rate > HighestSlowRate ? 2 : 1;
    }

    public static int GetFPS() => ShowGameFPS.Instance?.currFPS ?? 0;

    /// <summary>0 outside of battles over the network.</summary>
    public static int GetAvgDelay() => SyncGameFrame.Instance?.AvgDelay ?? 0;

    /// <summary>No graphics card: the processor draws.</summary>
    public static bool DrawsInSoftware => Peer.Current.Get<Drawing>().Gpu?.InSoftware == true;

    public static void SetLogSwitcher(bool info, bool errors, bool warnings) => DebugLog.setLogSwitcher(info, errors, warnings);

    /// <summary>A new table of random numbers for a battle that this program alone decides.</summary>
    public static void InitRandomSeed() => RandomSeed.inst.Init(Chance.Int(1, 10000), 10000);

    /// <summary>Does the eye meet a player where this point is seen?</summary>
    public static bool CanSeeTarget(V3 position)
    {
        if (CameraManager.Instance?.cam is not { } cam || !cam)
            return false;
        V3 seen = cam.ToScreen(position);
        if (seen.Z <= 0)
            return false;
        Ray ray = cam.RayAt(new V2(seen.X, seen.Y));
        return Physics.Ray(ray.Origin, ray.Direction, out Hit hit) && hit.Collider.Node.Layer == (int)ELayer.Player;
    }

    /// <summary>What the clipboard held when a script first asked.</summary>
    public static string copyText => Peer.Current.Get<FirstClipboard>().Text;

    public static void SetCopyText(string text) => Engine.App.Clipboard = text;

    public static DateTime UtcStartTime => DateTime.UnixEpoch;

    /// <summary>Milliseconds since 1970.</summary>
    public static double GetMillisecond() => Math.Floor((Utils.UtcNow - DateTime.UnixEpoch).TotalMilliseconds);

    public static bool IsSameDay(int one, int other) => DateTime.UnixEpoch.AddSeconds(one).Date == DateTime.UnixEpoch.AddSeconds(other).Date;

    public static float GetBatteryLevel() => Engine.App.Battery;
    public static int GetNetworkStatus() => Engine.App.Network;

    /// <summary>Notes how far players get, with up to three values that are named in pairs. It stays in this device's log.</summary>
    public static void UseAttributionEvent(string token, params string[] named) => DebugLog.Log($"Reached step {token}", string.Join(' ', named));

    static Type? KindOf(string name)
    {
        Type? type = name switch
        {
            nameof(Template) => typeof(Template),
            nameof(Texture) => typeof(Texture),
            nameof(Material) => typeof(Material),
            nameof(Clip) => typeof(Clip),
            nameof(TextFile) => typeof(TextFile),
            _ => null,
        };
        if (type is null)
            DebugLog.LogError("There is no kind of asset called", name);
        return type;
    }

    sealed class FirstClipboard
    {
        internal string Text { get; } = Engine.App.Clipboard;
    }
}
