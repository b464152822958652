using System.Text;
using static System.FormattableString;

namespace LastCamp.Game.Tests.Players;

/// <summary>
/// Ten people of two camps do by command all that legs and blades can do, are hurt, thrown, knocked down, helped up and killed.
/// Two such battles must end alike to the last bit. Started by itself, the test program runs one and tells its story.
/// </summary>
sealed class ScriptedBattle : IDisposable
{
    const int People = 10, Length = 500, Interval = 50, FirstFall = 330;

    readonly Arena arena;
    readonly List<Player> people = [];
    readonly StringBuilder story = new();

    public ScriptedBattle(int pictures)
    {
        arena = new Arena(GameEnum.BattleModeType.BattleRoyale, pictures);
        arena.LoadData();
        arena.Problems.Clear();
    }

    /// <summary>Bytes that the last battle wasted until somebody fell; deaths are told in records of their own.</summary>
    public long Garbage { get; private set; }

    /// <summary>All actions that somebody was seen in.</summary>
    public SortedSet<string> Seen { get; } = new(StringComparer.Ordinal);

    public List<string> Problems => arena.Problems;

    /// <summary>The numbers of those who are still about.</summary>
    public IEnumerable<int> Left => Enumerable.Range(0, People).Where(i => !people[i].isRecycleState);

    static void Main(string[] args)
    {
        using var battle = new ScriptedBattle(int.Parse(args[0]));
        Console.Write(battle.Run(101));
    }

    /// <summary>Plays the battle from its first frame and tells how it went.</summary>
    public string Run(int firstId)
    {
        using Peer.Scope _ = arena.Enter();
        people.Clear();
        story.Clear();
        Garbage = 0;
        ObjManager.CurrRenderFrameId = 0;
        RandomSeed.inst.Init(7, 1000);
        for (int i = 0; i < People; i++)
        {
            Player player = arena.Join(new V3(100 + 6 * i, 0, 100), camp: 1 + i % 2, yaw: 30 * i, id: firstId + i);
            Arm(player);
            people.Add(player);
        }
        for (int frame = 0; frame < Length; frame++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < People; i++)
                Act(people[i], i, frame - 3 * i);
            Suffer(frame);
            arena.Run();
            if (frame < FirstFall)
                Garbage += GC.GetAllocatedBytesForCurrentThread() - before;
            foreach (Player player in people)
                Seen.UnionWith([player.charData.currentBaseAction, player.charData.currentUpLayerAction]);
            if (frame % Interval == Interval - 1)
                Note(frame);
        }
        return story.ToString();
    }

    /// <summary>Sends everybody and everything back to the pools.</summary>
    public void Leave()
    {
        using Peer.Scope _ = arena.Enter();
        arena.Registry.RecycleAll(true);
    }

    public void Dispose() => arena.Dispose();

    static void Act(Player player, int number, int frame)
    {
        CmdPart cmd = player.GetCmdPart();
        V3 way = SimMath.Euler(0, 36 * number, 0) * new V3(0, 0, 1), side = new(way.Z, 0, -way.X);
        switch (frame)
        {
            case 5: Move(way, false); break;
            case 25: Move(side, true); break;
            case 40: Key(GameEnum.KeyInput.Squat); break; // slides out of the dash
            case 60: cmd.On_Jump(1); break;
            case 66: cmd.On_Jump(1); break;
            case 90: cmd.On_Joy_Up(false); break;
            case 95: Key(GameEnum.KeyInput.Squat); break;
            case 100: Move(-way, false); break;
            case 115: Key(GameEnum.KeyInput.Squat); break;
            case 150: cmd.On_Joy_Up(false); break;
            case 155: cmd.On_MouseMove(2, 1, 0, 0, 0, 0, 0); cmd.On_Aimming(1); break;
            case 160: Move(way, false); break;
            case 175: cmd.On_Aimming(0); break;
            case 180: cmd.On_Joy_Up(false); break;
            case 185: Key(GameEnum.KeyInput.CgWeapon, 3); break;
            case 200 or 206 or 212: cmd.On_Attack(1, 0); break;
            case 203 or 209 or 215: cmd.On_Attack(0, 0); break;
            case 240: Key(GameEnum.KeyInput.Roll); break;
        }

        void Move(V3 to, bool dash) => cmd.On_Joy_Move(to, dash, false, 360, false);
        void Key(int key, int value = 0) => cmd.On_KeyState(key, value, 0);
    }

    /// <summary>What happens to people by the hands of others.</summary>
    void Suffer(int frame)
    {
        int Id(int i) => people[i].charData.PvpId;
        switch (frame)
        {
            case 290: people[0].OnBeaten(90, true, "Attack_Sword_01", people[1]); break;
            case 295: people[2].OnBeaten(45, true, "_Base_Dead", people[3]); break;
            case FirstFall: Hit(4, 5, 40); break;
            case 335: Hit(4, 5, 1000); break;
            case 336: Hit(1, 0, 1000); break;
            case 349: people[6].trans.Position = people[4].trans.Position + new V3(1, 0, 0); break;
            case 350: people[6].GetCmdPart().On_KeyState(GameEnum.KeyInput.Rescue, Id(4), 0); break;
            case 360: Hit(1, 0, 1000); break;
        }

        void Hit(int victim, int attacker, int damage) => people[victim].DoHurt(
            new HurtInfo { damage = damage, atkerPvpId = Id(attacker), type = GameEnum.DamageType.Sword, hitPoint = people[victim].trans.Position }, false, 0);
    }

    /// <summary>Gives a gun and a sword; nobody here fires.</summary>
    static void Arm(Player player)
    {
        player.EquipGunWeapon(201101001, -1, 1);
        player.charData.SpecialWeaponId = 102010001;
        player.EquipSpecialWeapon(-1);
    }

    /// <summary>Where everybody stands and what they do; numbers show all their bits.</summary>
    void Note(int frame)
    {
        foreach (Player player in people)
        {
            CharData data = player.charData;
            story.AppendLine(Invariant($"""
                {frame}: {people.IndexOf(player)} at {player.trans.Position} looks {player.trans.Euler}, camera {player.cameraCtrl.Node.Position}, state {player.GetCurStateID()}, {data.currentBaseAction}, {data.currentUpLayerAction}, health {data.HPCur}, stamina {data.StaminaCur}
                """));
        }
        for (int stream = -10; stream < 0; stream++)
            story.Append(RandomSeed.inst.GetSeedIndex(stream)).Append(' ');
    }
}
