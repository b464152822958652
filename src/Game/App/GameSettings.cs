using System.Collections.Immutable;

namespace LastCamp.Game.App;

/// <summary>
/// What a running program is and how it plays: its role, the frame rates and the times that follow from them, where its content comes from,
/// whom it connects to, and the player of a test battle. The packaged settings replace the values written here; scripts may read and write all.
/// </summary>
[AutoRegistLua]
public sealed partial class GameSettings : Record
{
    /// <summary>The names of the text styles, by index.</summary>
    public static ImmutableArray<string> TextEffectType { get; } =
    [
        "None", "ButtonGreen", "ButtonYellow", "ButtonRed", "ButtonBlue", "ShadowWhite", "ShadowBrown",
        "OutlineWhite", "OutlineBrown", "CustomOutline", "CustomShadow",
    ];

    // The build under review talks to a server of its own.
    public string versionCode = "1.0.0";
    public bool isArraignment;
    public string ArraignmentServerIP = "127.0.0.1";
    public string ArraignmentServerPort = "8720";
    public string ArraignmentVer = "";

    // Where content and scripts come from.
    public bool useAssetBundle = true;
    public bool localLua;
    public string remoteLuaPath = "";
    public string WebPath = "http://127.0.0.1:8080";

    /// <summary>The hosts that scripts may connect to; they can't change this list.</summary>
    public List<string> scriptHosts = [];

    /// <summary>The public key, as PEM, of whoever may send new content. Without one, only the packaged content is played.</summary>
    public string contentKey = "";

    /// <summary>What this game shows a voice service to be let in. Scripts can't read it.</summary>
    [Setting] internal string voiceKey = "", voiceSecret = "";

    public string currentLanguage = "Chinese";
    public bool isDebugModel;
    public bool isLoadRemoteAsset;
    public string gameConfigUrl = "http://127.0.0.1:8080/gameconfig.xml";
    public string battleLogUrl = "";
    public int ServerId = 1;
    public bool isStoreVersion;
    public ChannelInfo Channel = new();

    /// <summary>Pictures a second; callers change it and then call <see cref="ResetFrame"/>.</summary>
    public int FrameRate = 60;

    /// <summary>How slowly the running average of the frame time follows.</summary>
    public float FrameRateDoubleFloat = 60;

    public bool isReadExcelWeaponData;

    public bool aiDamage1;
    public bool XMLAcion_TEST;

    /// <summary>The action of a character whose hit kills it.</summary>
    public string DeadHitData = "_Base_Dead";

    // Loaded when the program starts.
    public List<string> preLoadCharBoneList = ["Char"];
    public List<string> preLoadOldCharBoneList = [];
    public List<string> preLoadAITreeList = ["Character/AIState_Easy"];
    public List<string> preLoadPhysicMaterialList = [];

    /// <summary>This program is the headless battle server.</summary>
    public bool isServer;

    public GameEnum.SceneState SceneState = GameEnum.SceneState.Lobby;
    public GameEnum.PlayMode playMode = GameEnum.PlayMode.SingleMode;
    public bool isFirstBattle;

    /// <summary>How many logic frames a client that lags behind may run in one go.</summary>
    public int tryToExecMaxCount = 500;

    /// <summary>How often a second the battle server sends closed frames.</summary>
    public int ServerSendFrameRate = 15;

    /// <summary>Logic frames a second.</summary>
    public int FixFrameRate = 15;

    public float deltaTime = 0.06666667f;

    /// <summary>The length of a logic frame.</summary>
    public float fixDeltaTime = 0.06666667f;

    /// <summary>How much faster actions run that were authored for 30 logic frames a second.</summary>
    public float FrameSpeedRate = 1;

    /// <summary>The part of a logic frame that falls on one picture.</summary>
    public float syncfixDeltaTime;

    /// <summary>The most that one pass between logic frames may advance.</summary>
    public float syncTweenMaxfixDeltaTime = 0.5f;

    /// <summary>Pictures for each logic frame.</summary>
    public float fixFrameCount = 1;

    /// <summary>How many logic frames back a client keeps the commands it received.</summary>
    public int catchFrame = 225;

    // The battle server and the service that starts it.
    public ushort serverPort = GameConst.BattlePort;
    public string serverAddress = "127.0.0.1";

    /// <summary>The program was started to play there, and nothing else.</summary>
    public bool joinsAtStart;

    /// <summary>The camp that the player wanted to enter when he changed the content for it.</summary>
    public string campAtStart = "";

    /// <summary>What that camp played, so that nobody is asked again when it could not be got.</summary>
    public string versionSought = "";

    public string serviceAddress = "127.0.0.1";
    public ushort servicePort = 8730;
    public bool IsHostedServer;

    /// <summary>Whoever comes late gets the battle as a whole, however short it is; for tests.</summary>
    internal bool sendsSnapshots;

    /// <summary>A server that no service started begins its battle when so many people have come.</summary>
    public int PlayersExpected = 1;

    /// <summary>A server for trials can have short rounds without extra time; 0 leaves them to the mode.</summary>
    public int RoundSeconds;

    /// <summary>How long a server for trials waits for its people before it begins; 0 leaves that to the mode.</summary>
    public int WaitingSeconds;

    // Who may play.
    public string connectId = "100001";

    /// <summary>Proves that whoever logs in with that id is the player who had it first. Scripts can't read it.</summary>
    internal string battleKey = "";

    /// <summary>The server has that key from a camp, so it never travels: a proof of it is enough.</summary>
    internal bool sharesBattleKey;

    public bool IgnoreUIDWhiteListChecker;
    public List<string> UIDWhiteList = [];
    public List<string> UIDBlackList = [];

    // The player on this machine, as test battles show it.
    public string? UID;
    public int MyCharId = Character.Usual;
    public int MyCharId2 = 101020000;
    public int WeaponMain01;
    public string Nickname = "今晚打老虎";

    /// <summary>How good the bots of single play are.</summary>
    public int BotLevel = 1;

    /// <summary>The characters that bots of single play are drawn from.</summary>
    public int[] BotCharacters = [Character.Usual];

    /// <summary>The characters of the player's mates, where the menus have drawn them already.</summary>
    public int[] MateCharacters = [];

    /// <summary>Bots take the free places in the team of somebody who plays alone.</summary>
    public bool BotMates = true;

    /// <summary>Keyboard and mouse instead of touch.</summary>
    public bool isKeybordCtrl = true;

    public bool isDebugSyncMapMode = true;

    // The battle to load.
    public string MapName = "";
    public int MatchModeId = 10004;
    public int SceneId = 7;

    public int ScreenWidth = 1080;
    public int ScreenHeight = 2340;

    public bool UseNetSyncState;
}
