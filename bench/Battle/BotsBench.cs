/*
 * Measures bots by many duels that run side by side in one world. Run goes through levels and ways
 * of moving, and Fight builds a fresh peer with 64 lanes, eight tries at each of eight distances.
 * In each step every person is steered, the world advances once, and then every duel is looked at.
 * A Duel keeps whether and when its person was hurt, and Run condenses these into one line for
 * each level.
 */
using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>How dangerous each level of bots is to a person who stands still, runs to and fro, or runs behind a wall and out again.</summary>
sealed class BotsBench : IBench
{
    enum Way
    {
        Stands, Runs, Hides,
    }

    /// <summary>
    /// Tries is for each distance and round, Patience is the seconds a duel lasts; the latter also
    /// stands for "not hurt".
    /// </summary>
    const int Tries = 8;
    const float Patience = 9;

    /// <summary>Nobody sees his neighbours.</summary>
    const float LaneWidth = 200;

    /// <summary>
    /// Lanes lie from -800 to 600 on both axes, so a floor reaching 2000 either way carries them
    /// all.
    /// </summary>
    const float FloorWidth = 4000;

    static readonly float[] Distances = [4, 7, 11, 16, 23, 32, 43, 55];

    public string Name => "bots";
    public string About => "[--rounds 4]: how often each level of bots beats a person within 9 s, at eight distances from 4 to 55 m";

    public void Run(CommandLine options)
    {
        int rounds = options.Number("rounds", 4);
        Console.WriteLine($"{"",-8}{string.Concat(Enum.GetNames<Way>().Select(static w => $"{w.ToLowerInvariant(),-28}"))}");
        Console.WriteLine($"{"level",-8}{string.Concat(Enumerable.Repeat($"{"killed of 8",-14}{"first hurt s",-14}", 3))}");
        for (int level = (int)GameEnum.AILevel.VeryEasy; level <= (int)GameEnum.AILevel.Master; level++)
        {
            Console.Write($"{level,-8}");
            foreach (Way way in Enum.GetValues<Way>())
            {
                Duel[] duels = [.. Enumerable.Range(0, rounds).SelectMany(round => Fight(level, way, round))];
                float[] hurt = [.. duels.Select(static d => d.Hurt).Order()];
                // Dividing by tries and rounds gives a number out of 8: with 4 rounds there are
                // 256 duels, and 128 kills print as 4.0. The second number is the median of the
                // first hits; "never" means that the median duel went without one.
                Console.Write($"{duels.Count(static d => d.Killed) / (float)(Tries * rounds),-14:0.0}{(hurt[hurt.Length / 2] is < Patience and var s ? $"{s:0.0}" : "never"),-14}");
            }
            Console.WriteLine();
        }
    }

    /// <summary>All duels at once, each on a lane of its own.</summary>
    static Duel[] Fight(int level, Way way, int repeated)
    {
        using Peer peer = new();
        using Peer.Scope _ = peer.Enter();
        ObjManager registry = Field.Begin(peer);
        // Only this small floor is baked, from z -15 to 65, enough for one lane with its 55 m. It
        // is widened after the bake, and the same baked ground is then added at every lane.
        BoxCollider floor = new Node("Floor") { Layer = (int)ELayer.Terrain, Static = true, Position = new V3(0, -0.5f, 25) }.Add<BoxCollider>();
        floor.Size = new V3(40, 1, 80);
        NavData ground = NavBaker.Bake();
        floor.Size = new V3(FloorWidth, 1, FloorWidth);

        var duels = new Duel[Distances.Length * Tries];
        for (int i = 0; i < duels.Length; i++)
        {
            (int round, int at) = Math.DivRem(i, Distances.Length);
            // The remainder picks the distance and the quotient the try. Number 13 is try 1 at
            // distance 5, so its lane is at (200, 0, -600) and the person stands 32 m away.
            V3 lane = new V3(at - Distances.Length / 2, 0, round - Tries / 2) * LaneWidth;
            NavMesh.Add(ground, lane, Q.Identity);
            // Adding round makes luck switch between odd and even from try to try at the same
            // distance. With i alone, the bot would look past the same side in every try of a
            // distance.
            duels[i] = new Duel(registry, level, way, lane, Distances[at], i + round + 13 * repeated);
        }
        Field.Step(peer);
        // Bots come under their own control only after one step of the world, all at the same
        // time.
        foreach (Duel duel in duels)
            duel.Begin();
        for (float time = 0; time < Patience; time += GameSettings.Instance.fixDeltaTime)
        {
            foreach (Duel duel in duels)
                duel.Steer();
            Field.Step(peer);
            foreach (Duel duel in duels)
                duel.Look(time);
        }
        return duels;
    }

    /// <summary>A bot with a rifle, looking past somebody who does not defend himself.</summary>
    sealed class Duel
    {
        const int Fighter = 101010000;
        /// <summary>
        /// Aside is how many metres a runner goes to either side, Past how many degrees the bot
        /// looks away from him at the start.
        /// </summary>
        const float Aside = 2, Past = 30;

        readonly Player person, bot;
        readonly Way way;
        readonly V3 place;
        readonly int life;
        float side;

        public Duel(ObjManager registry, int level, Way way, V3 from, float distance, int luck)
        {
            this.way = way;
            place = from + new V3(0, 0, distance);
            person = Join(registry, 1, place, 180, luck);
            bot = Join(registry, 2, from, luck % 2 == 0 ? Past : -Past, luck);
            bot.charData.Is_AI = true;
            bot.charData.AI_Level = level;
            // Takes rifles and machine guns whose row links to itself; luck then deals them out in
            // turn.
            ExcelData.GunWpItem[] guns = [.. ExcelData.GunWp.Values.Where(static g => g.Id == g.WeaponLink
                && (GameEnum.Weapon_GunType)g.WeaponType is GameEnum.Weapon_GunType.AR or GameEnum.Weapon_GunType.LMG)];
            Field.Arm(bot, guns[luck % guns.Length].Id, 1);
            // Taken before the fight starts, as the mark against which Look sees the first loss of
            // life or shield.
            life = Life;
            // The wall covers x from -3 to -1 beside the person's place, 1 m towards the bot.
            // Running between -2 and 2 takes him behind it and out again.
            if (way == Way.Hides)
                new Node("Wall") { Layer = (int)ELayer.Terrain, Static = true, Position = place + new V3(-Aside, 1, -1) }.Add<BoxCollider>().Size = new V3(2, 2, 0.3f);
        }

        public bool Killed { get; private set; }

        /// <summary>Seconds until the first hit.</summary>
        public float Hurt { get; private set; } = Patience;

        int Life => person.charData.HPCur + person.charData.ShieldCur;

        static Player Join(ObjManager registry, int camp, V3 at, float yaw, int luck)
        {
            Player player = registry.CreatPlayerByCharId(Fighter, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
            player.charData.camp = camp;
            player.nodeTrans.Position = at;
            player.GetMovePart().SetRotation(yaw, true);
            player.BeBronOnGrond();
            // The seed index hangs on luck and camp, so a duel can be repeated while its two
            // players draw from different places.
            RandomSeed.inst.SetSeedIndex(player.charData.PvpId, (luck * 37 + camp) % 1000);
            return player;
        }

        public void Begin() => bot.ctrlType = GameEnum.CtrlType.AiCtrl;

        /// <summary>Whoever runs turns round after a few metres.</summary>
        public void Steer()
        {
            float off = person.trans.Position.X - place.X;
            // Nothing is sent until he is 2 m out on the side he runs to. At 2.1 with side 1 he
            // turns; at 1.5 with side -1 the product is negative and he runs on. A side of 0 lets
            // the first command through.
            if (way == Way.Stands || Killed || (side != 0 && off * side < Aside))
                return;
            side = off > 0 ? -1 : 1;
            person.GetCmdPart().On_Joy_Move(new V3(side, 0, 0), false, false, 360, false);
        }

        public void Look(float time)
        {
            // Hurt still equal to Patience means no hit yet; the loop's time stays below it, so a
            // real hit can't be mistaken for that.
            if (Hurt == Patience && Life < life)
                Hurt = time;
            // Once set, it stays set, whatever becomes of the person later.
            Killed |= person.IsDeadState() || person.charData.HPCur < 1;
        }
    }
}
