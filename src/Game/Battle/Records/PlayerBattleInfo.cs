namespace LastCamp.Game.Battle;

/// <summary>What one player, human or bot, brings into the battle and does in it: loadout, presence, statistics, control settings.</summary>
[AutoRegistLua]
[KeptAs<PlayerInfo>(ByHand = "RoleID GunList WeaponMain01 SpecialWeapon CharacterInfoList")]
[KeptAs<RePlayPlayerBattleDataInfo>]
public sealed partial class PlayerBattleInfo : ControlSettings
{
    public string UID = "";

    /// <summary>Whoever logs in as this player must know it; empty until a service or his first login has set it.</summary>
    internal string BattleKey = "";

    public int Camp;
    public int TeamId;
    public int OrderInTeam;
    public string Nickname = "";

    public int CharacterID;
    public int SelectedRoleID;
    public bool isOverSelect;

    /// <summary>The player's client has told the battle server that it has loaded everything.</summary>
    public bool Ready;

    /// <summary>The battle id of the player's character.</summary>
    public int PvpId;

    /// <summary>Counts everybody in the battle from 0. Battle ids leave a gap before the rivals of somebody who plays alone.</summary>
    public int Number => PvpId < SinglePlay.FirstBot ? PvpId - SinglePlay.OwnPvpId : PvpId - SinglePlay.FirstBot + SinglePlay.SquadIds;

    public bool IsAI;
    public int KillTimes;

    /// <summary>Kills by what did the damage; those that the safe zone finished are left out.</summary>
    public readonly OrderedDictionary<GameEnum.DamageType, int> damageTypeKillTimes = new(4);

    public int KillTeammateTimes;
    public int DiedTimes;
    public int AssistTimes;
    public int SlightWoundTimes;
    public int SevereWoundTimes;
    public int RoyaleRank;
    public int DamageCount;
    public int CureCount;
    public int RescueCount;
    public int SurviveFrames;

    /// <summary>Logic frames on his feet since he last turned his eyes.</summary>
    public int StillFrames;

    public int CreatedFrameId;

    public int Score;

    // Places in the score order, from 1.
    public int ScoreOrder;
    public int ScoreTeamOrder;
    public int ScoreCampOrder;

    public long StartGameTime;
    public long ExitGameTime;
    public int DisconnectedFrameId;
    public int ConnectedFrameId;

    public bool IsLeader;
    public bool FollowParachut = true;

    // Coming back in battle royale
    public bool isNeedHelpRevive;
    public float ReviveTime;
    public float ReviveTimeBuff;
    public V3 RevivePosition;
    public bool IsRevenge;
    public int deadGunItemId;
    public int RevengeTargetPvpId;
    public int RevengeStartFrameId;

    // The knock-down that may still end in death
    public int atkDownPvpId;
    public int atkDownWeaponId;
    public int atkDownDistance;

    public int battleCoinCount;

    /// <summary>What the player carries out of the battle, by battle id; 0 for an empty place.</summary>
    public readonly List<int> outsideItems = [];

    public int ravlenSkillPvpId;
    public bool isSendSettlement;
    public bool ignoreSendSettlement;
    public bool isTeam;
    public int MatchTime;
    public int PickUpScore;
    public int KillDownCount;
    public float moveDistance;
    public int headShotCount;
    public int useBulletCount;

    // Hit points and armour restored
    public int curHP;
    public int cureArmor;

    public readonly OrderedDictionary<int, int> pickUpItems = [];
    public readonly OrderedDictionary<int, int> useItems = [];
    public readonly OrderedDictionary<int, int> useSkills = [];
    public readonly OrderedDictionary<int, int> buyItems = [];
    public bool IsFriendGame;
    public readonly List<KillData> killDataList = new(16);
    public readonly OrderedDictionary<int, int> useBullet = [];
    public readonly List<int> pickWeapon = []; // families of the guns taken
    public readonly List<int> useWeapon = [];
    public int RavlenTemplate;
    public readonly List<int> ravlenSkills = [];
    public V3 LastDeadPosition;

    public PlayerBattleStatus Status;
    public PlayerConnectionStatus ConnectionStatus = PlayerConnectionStatus.Connected;

    public readonly OrderedDictionary<int, WeaponBattleStaticsInfo> WeaponBattleStatics = new(4);
    public readonly List<WeaponBatInfo> GunList = [];
    public WeaponBatInfo SpecialWeapon = new();
    public WeaponBatInfo? WeaponMain01 = new();
    public List<int>? WeaponSkins;

    public int avatarId;
    public List<int> avatarPartIdList = [];
    public List<int> actionList = [];
    public int extraActiveSkill;
    public int passiveSkill;
    public int extraPassiveSkill1;
    public int extraPassiveSkill2;
    public int AILevel = 1;

    /// <summary>How a bot thinks; empty for the way of the mode.</summary>
    public string AITree = "";

    /// <summary>Whose view this player's camera shows.</summary>
    public int CameraTargetPvpId;

    /// <summary>The same, where he has not said: then it is himself.</summary>
    public int WatchedPvpId => CameraTargetPvpId != 0 ? CameraTargetPvpId : PvpId;

    public readonly OrderedDictionary<int, PlayerBattleCharacterInfo> OwnerCharacterInfoDic = [];

    /// <summary>One kill: with what, and from how far.</summary>
    [AutoRegistLua]
    public struct KillData
    {
        public GameEnum.DamageType damageType;
        public int killDistance;
    }
}
