namespace LastCamp.Game.Platform;

/// <summary>
/// The one way by which the game plays sound: loads the bank an event lives in before its first use, and knows which event stands
/// for what happens in a battle. Does nothing on a battle server.
/// </summary>
[AutoRegistLua]
public static partial class SoundManager
{
    internal const string OthersSuffix = "_3P";

    const string InitBank = "init", VoiceBanks = "voice", MapAmbience = "Play_amb_";

    static SoundState State => Peer.Current.Get<SoundState>();
    internal static bool Silent => GameSettings.IsServerPort || Peer.Current.Headless || SyncClientGameFrame.Instance is { Unheard: true };

    /// <summary>Where sounds without a place of their own come from: the main camera.</summary>
    public static Node defaultGameObj => CameraManager.Instance?.mainCameraTrans is { } eye && eye ? eye : Camera.Main?.Node ?? State.OwnNode;

    /// <summary>Sets up banks and ears. The game calls it whenever it starts, and the sound files may have changed since the last time.</summary>
    public static void Activate()
    {
        if (Silent)
            return;
        bool isNew = Audio.Stock([.. PatchManager.Instance?.SoundFiles() ?? []]);
        if (isNew && State.Active)
            ClearAllBanks();
        if (State.Active)
            return;
        State.Active = true;
        if (Camera.Main is { } camera)
        {
            camera.Node.AddMissingComponent<Emitter>();
            camera.Node.AddMissingComponent<Listener>();
        }
        Audio.Load(InitBank);
        SetCurrentLanguage();
        UI.Used += new WidgetSounds().Answer;
        Frame.Append(Phase.PreLateUpdate, new RoundSounds().Follow);
        Frame.Append(Phase.PreLateUpdate, new RoyaleSounds().Follow);
    }

    public static void LoadBank(string bankName, BankType type)
    {
        if (Silent || State.IsMute || State.Banks[(int)type].Contains(bankName))
            return;
        if (!State.Active)
            Activate();
        State.Banks[(int)type].Add(bankName);
        Audio.Load(State.FileName(bankName));
    }

    public static uint PostEvent(uint eventId, Node? node)
    {
        if (Silent)
            return 0;
        if (eventId == 0)
        {
            DebugLog.LogError("A sound without a number");
            return 0;
        }
        return Audio.Post(eventId, node ? node : defaultGameObj);
    }

    public static uint PostEvent(string? eventName, Node? node) => Post(node, eventName ?? "");

    public static void Play(string bankName, string eventName, Node? at)
    {
        if (Silent)
            return;
        LoadBank(bankName, BankType.Battle);
        PostEvent(eventName, at);
    }

    public static void Play(int id) => PlaySound(id, null, isMe: true);

    /// <summary>Plays a table's sound at a node, in the version for the own character or for others.</summary>
    public static void PlaySound(int id, Node? at, bool isMe)
    {
        if (Silent || ExcelData.GameSound.Find(id) is not { } row)
            return;
        LoadBank(row.BankName ?? "", BankType.Battle);
        Post(at, row.PlayEventName ?? "", Suffix(isMe));
    }

    /// <summary>A table's sound that a character makes.</summary>
    internal static void PlayAt(Character who, int id)
    {
        if (!Silent)
            PlaySound(id, who.GetAudioGameObj(), who.isCamTarget());
    }

    public static void Stop(int id) => Stop(id, null);

    public static void Stop(int id, Node? at)
    {
        if (!Silent && ExcelData.GameSound.Find(id) is { StopEventName: { Length: > 0 } stop } row)
            Play(row.BankName ?? "", stop, at);
    }

    public static void ClearAllBanks()
    {
        if (Silent)
            return;
        SetHeartbeatState(true);
        foreach (List<string> banks in State.Banks)
            banks.Clear();
        Audio.ClearBanks();
        Audio.Load(InitBank);
    }

    public static void SetMuteState(bool mute)
    {
        if (Silent)
            return;
        State.IsMute = mute;
        if (mute)
            ClearAllBanks();
    }

    public static void SetVolumeParameter(SoundType type, float value)
    {
        string? parameter = type switch
        {
            SoundType.amb => SoundConst.Parameter_amb,
            SoundType.music => SoundConst.Parameter_music,
            SoundType.sfx => SoundConst.Parameter_sfx,
            SoundType.voc => SoundConst.Parameter_voc,
            _ => null,
        };
        if (parameter is not null)
            SetParameterValue(parameter, value);
    }

    public static void SetParameterValue(string parameter, float value)
    {
        if (Silent)
            return;
        State.Volumes[parameter] = value;
        Audio.Parameter(parameter, State.Factor * value);
    }

    /// <summary>Scales all volumes, for instance while somebody speaks.</summary>
    public static float VolumeFactor
    {
        get => State.Factor;
        set
        {
            float factor = SimMath.Clamp01(value);
            if (factor == State.Factor)
                return;
            State.Factor = factor;
            foreach ((string parameter, float volume) in State.Volumes)
                Audio.Parameter(parameter, factor * volume);
        }
    }

    public static void SetCurrentLanguage()
    {
        if (!Silent)
            Audio.Language = Localization.Instance.CurLanguage is "zh-HK" or "zh-CN" ? "Chinese" : "English(US)";
    }

    /// <summary>The language of the texts changed: voices follow, each with its next event.</summary>
    public static void SwitchLanguage()
    {
        foreach (List<string> banks in State.Banks)
        {
            for (int i = banks.Count - 1; i >= 0; i--)
            {
                if (!banks[i].Contains(VoiceBanks, StringComparison.Ordinal))
                    continue;
                Audio.Unload(State.FileName(banks[i]));
                banks.RemoveAt(i);
            }
        }
        SetCurrentLanguage();
    }

    /// <summary>The wind, what is peculiar to the map, and the sounds that authors have placed in it.</summary>
    public static void PlayBackGroundSound()
    {
        if (Silent)
            return;
        Play(SoundConst.Bank_BGM_Wind, SoundConst.Event_PlayBGMWind, null);
        if (ExcelData.Map.Find(GameSettings.Instance.SceneId) is { MapName: { } map })
            Post(null, MapAmbience, map);
        Component.All(State.Placed);
        foreach (SoundObject s in State.Placed)
            s.Init();
        State.Placed.Clear();
    }

    public static void StopAllBattle() => Play(SoundConst.Bank_Stop, SoundConst.Event_StopAll, null);

    public static void StopAllWeapon() => Play(SoundConst.Bank_Stop, SoundConst.Event_StopWeapon, null);

    static string Suffix(bool isMe) => isMe ? "" : OthersSuffix;

    /// <summary>The name comes in parts, since joining them would leave garbage with every shot.</summary>
    static uint Post(Node? node, params ReadOnlySpan<string> name)
    {
        // What has begun must still be able to end.
        if (Silent || State.IsMute || ((SyncClientGameFrame.CatchesUp || SyncDeadReplay.isDeadRePlay) && !name[0].StartsWith("Stop", StringComparison.Ordinal)))
            return 0;
        if (name[0] != "")
            return PostEvent(Audio.Id(name), node);
        DebugLog.LogError("A sound without a name");
        return 0;
    }
}
