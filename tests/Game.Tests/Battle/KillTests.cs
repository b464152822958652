/*
 * Sends kill events into an arena of six players and checks what comes of them. The first test
 * reads the counters and scores in BattleData through Told; the second collects the achievements
 * that are sent for player 11. Fill must run before any kill, because it enters each player both
 * in BattleData and in the arena under the same id.
 */
namespace LastCamp.Game.Tests.Battle;

/// <summary>What kills are worth: to the records of a battle, and to the player who looks on. 11 to 13 fight 21 to 23.</summary>
public class KillTests
{
    /// <summary>
    /// HalfLife is a marker and not an amount: the test puts half of the victim's HpMax in its
    /// place, which is known only once the character exists.
    /// </summary>
    const int HalfLife = -1, Sword = 102010001;

    /// <summary>Killer, victim, cause, and what others had dealt; then what each player has of it.</summary>
    public static TheoryData<int, int, GameEnum.DamageType, (int Helper, int Damage)[], string[]> Books => new()
    {
        { 11, 21, GameEnum.DamageType.M4A4, [(11, 90)], ["11 kill", "21 death"] },
        { 11, 21, GameEnum.DamageType.Skill, [], ["11 skill", "21 death"] },
        { 11, 21, GameEnum.DamageType.M4A4, [(12, HalfLife), (13, 1), (22, 30), (99, 5)], ["11 kill", "12 assist severe", "13 assist slight", "21 death"] },
        { 11, 21, GameEnum.DamageType.M4A4, [(12, 0)], ["11 kill", "12 assist", "21 death"] },
        { 21, 22, GameEnum.DamageType.M4A4, [(11, 10)], ["11 assist slight", "21 traitor", "22 death"] },
        { 21, 21, GameEnum.DamageType.M4A4, [(11, 10)], ["21 death"] },
        { 0, 21, GameEnum.DamageType.PoisonCircle, [(11, HalfLife)], ["11 assist severe", "21 death"] },
        { 77, 21, GameEnum.DamageType.M4A4, [(11, 10)], [] },
    };

    [Theory]
    [MemberData(nameof(Books))]
    public void Everybody_gets_his_part_of_a_kill(int killer, int victim, GameEnum.DamageType cause, (int Helper, int Damage)[] hurt, string[] expected)
    {
        // The rows also name ids that nobody has. Helper 99 is passed over, and killer 77 leaves
        // even the victim without a death. Helper 22 gets nothing for having hurt his mate 21.
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        new Rules().Init();
        Fill(arena);
        int half = arena.Registry.GetCharacterByPvpId(victim)!.charData.HpMax / 2;
        // Keeps the helpers in the order in which the row lists them.
        OrderedDictionary<int, int> harm = [];
        foreach ((int helper, int damage) in hurt)
            harm[helper] = damage == HalfLife ? half : damage;

        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED,
            new KillInfo { killerPvpId = killer, victimPvpId = victim, damageType = cause, hurtDict = harm });
        // Told gives a bare id for whoever got nothing, so looking for a space leaves only players
        // with an entry. It still runs for all six, and so checks their scores too.
        Assert.Equal(expected, BattleData.Instance.players.Values.Select(Told).Where(t => t.Contains(' ')));
    }

    [Fact]
    public void Kills_in_a_row_earn_distinctions()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        new Rules().Init();
        Fill(arena);
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        Reports reports = new Node("Link").Add<Reports>();
        GameSceneManager.Instance!.MypvpId = 11;
        // Created after the id is set to 11 and the mode to multiplayer.
        GameSceneManager.Instance.CreateAchievementManager();

        Kill(21, 11);
        Kill(21, 11);
        Kill(22, 11);
        // Neither the mate nor himself may earn a report: six are expected, as many as the enemies
        // that 11 kills below.
        Kill(11, 13); // a mate, and himself
        Kill(11, 11);
        Kill(11, 23);
        Wait(2);
        Kill(11, 21, hit: GameEnum.HitPos.Head);
        Wait(2);
        Kill(11, 21);
        Wait(6);
        Kill(11, 23, damage: 5000);
        Kill(21, 12); // who is alive again when he is avenged
        Kill(11, 21);
        Kill(11, 22, weapon: Sword);
        Assert.Equal(["2", "4 14 15 21", "5 21 22", "1", "4 21 23", "5 13 14 18"], reports.All);

        void Wait(int seconds)
        {
            // The mode is changed only while the frames run, 15 for each second, and is put back
            // before the next kill.
            arena.Settings.playMode = GameEnum.PlayMode.SingleMode;
            arena.Run(15 * seconds);
            arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        }
    }

    static void Fill(Arena arena)
    {
        foreach (int pvpId in (ReadOnlySpan<int>)[11, 12, 13, 21, 22, 23])
        {
            // The id holds camp and place: 23 gives camp 2 and place 3, and so stands at x 120, z
            // 103.
            int camp = pvpId / 10;
            PlayerBattleInfo player = BattleData.Instance.AddPlayer($"p{pvpId}", camp, camp, "", false, 101010000, 0, 0, 0, 0);
            player.PvpId = pvpId;
            arena.Join(new V3(100 + 10 * camp, 0, 100 + pvpId % 10), camp, yaw: 90, id: pvpId);
        }
    }

    /// <summary>
    /// Sends both events with the same KillInfo, first the kill itself and then what follows it.
    /// </summary>
    static void Kill(int killer, int victim, GameEnum.HitPos hit = default, int damage = 10, int weapon = 0)
    {
        var kill = new KillInfo { killerPvpId = killer, victimPvpId = victim, damageType = GameEnum.DamageType.M4A4, hitPos = hit, damage = damage, weaponId = weapon };
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED, kill);
        EventCenter.sendForNative(SystemEvent.CHARACTER_AFTER_KILLED, kill);
    }

    static string Told(PlayerBattleInfo player)
    {
        // Skill kills are in KillTimes as well, so they are taken off the plain kills: one kill by
        // skill gives 0 "kill" and 1 "skill".
        int skills = player.damageTypeKillTimes.GetValueOrDefault(GameEnum.DamageType.Skill);
        (int Count, string Name, int Worth)[] all =
        [
            (player.KillTimes - skills, "kill", GameConfig.NormalKillScore), (skills, "skill", GameConfig.SkillKillScore), (player.KillTeammateTimes, "traitor", 0),
            (player.DiedTimes, "death", 0), (player.AssistTimes, "assist", 0), (player.SevereWoundTimes, "severe", GameConfig.SevereWoundScore),
            (player.SlightWoundTimes, "slight", GameConfig.SlightWoundScore),
        ];
        // The score must be just the sum of its parts. An assist is worth nothing by itself; only
        // the severe or slight wound counted beside it adds points.
        Assert.Equal(all.Sum(a => a.Count * a.Worth), player.Score);
        return $"{player.PvpId}{string.Concat(all.Where(a => a.Count > 0).Select(a => " " + a.Name))}";
    }

    /// <summary>A mode without rules of its own.</summary>
    sealed class Rules : BattleLogicBase;

    /// <summary>
    /// Stands in the place of the client's link and keeps each achievement message as one line of
    /// text.
    /// </summary>
    sealed class Reports : SyncClientGameFrame
    {
        public List<string> All { get; } = [];

        public override void SendKillAchievementCmd(int pvpId, List<int> achievementIds) => All.Add(string.Join(' ', achievementIds));
    }
}
