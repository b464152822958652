namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    public int charId;
    public string initAction = "Stand"; // started on the base layer when the character is set up
    public GameEnum.JobType jobType;
    public int SyncObjID; // id of the next object this character spawns
    public int PvpId; // battle id
    public int camp = 1; // 0 for none
    public string Name = "Player";

    (string Model, int Id, string Body, string Data) nodeNames;

    /// <summary>The names of the character's nodes; written once, as players come back many times.</summary>
    public (string Body, string Data) NodeNames(string model)
    {
        if (nodeNames.Model != model || nodeNames.Id != PvpId)
            nodeNames = (model, PvpId, $"{model}_{PvpId}", $"{PvpId}_CharData");
        return (nodeNames.Body, nodeNames.Data);
    }

    // Links and the memory of a bot
    public Node? charGameObj;
    public bool isMyPlayer; // this device's own player
    public float noAIBattleTime = 30; // seconds
    public int lastAISeekPlayerFrame; // bots seek whoever fought or moved conspicuously lately
    public int cannotFindItemTime;
    public int AIfindItemID; // ammunition the bot is short of, 0 for none
    public readonly OrderedDictionary<int, bool> AI_SearchedPointInsIdDic = []; // loot points the bot has already looked at
    public int currentItemPointID; // loot point the bot is walking to
    public PatrolPosDisplay? currentPatrolPos;
    public int PatrolDirBycamp; // 1 or 2; 0 until the first turn
    PoolRef<Character> focus;
    public bool isfindingPath;
    public V3 lastPos_Server;

    /// <summary>Whom it fights. Once he is gone it is nobody, and never whoever comes back in his body: that may be a friend.</summary>
    public Character? focusTarget { get => focus.Item; set => focus = value is null ? default : new PoolRef<Character>(value); }

    /// <summary>How often the server has put this character back where it belongs.</summary>
    public int corrections;

    public bool Is_AI;

    // What clients know of other people's characters
    public int lastSynPosFrameId; // logic frame of the last sample from the server
    public bool isToFarNoSync; // no sample for so long that it stands still and takes no commands
    public bool culled; // the body is out of view: no inverse kinematics

    // Who hurt it, and how it plays as a bot
    public readonly OrderedDictionary<int, int> HurtDic = new(16); // damage taken by attacker since the last recovery
    public int mostHurtMePvpId; // -1 for nobody
    public float gunScale = 1;
    public string AITreeName = "Character/AIState_Team_Easy";
    public GameEnum.AIState aIState;
    public int AI_Level;
}
