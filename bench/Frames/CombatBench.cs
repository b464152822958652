/*
 * Measures whole engine frames of a battle in which pairs of gunners fire without pause while the
 * rest run about. Run creates and arms everybody, gives them a history of hurts and anger, warms
 * up and then clears the toll and the counters. In each frame Command aims, refills and presses
 * triggers before the timed step. Shots, bullets and damage are counted along the way, to tell how
 * much fighting the measured time stands for.
 */
using LastCamp.Game;
using LastCamp.Game.Combat;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>What a logic frame costs while forty of a hundred characters hold the trigger of an automatic gun.</summary>
sealed class CombatBench : IBench
{
    /// <summary>
    /// Must be even, so that the partner of each gunner, found by i ^ 1, is a gunner too.
    /// </summary>
    const int Firing = 40;

    /// <summary>By then every pool has seen its fullest frame.</summary>
    const int WarmUp = 3000;

    static readonly int[] Guns = [201101000, 201102000, 201401000, 201501000];

    Dice dice = null!;
    readonly FrameToll toll = new();
    readonly List<Player> players = [];
    /// <summary>
    /// Where each player began, by the same index as players; runners are led back there.
    /// </summary>
    readonly List<V3> homes = [];
    int shots;

    public string Name => "combat";
    public string About => "[--frames 900] [--seed 9]: one logic frame of 100 characters, 40 of them firing automatic guns";

    public void Run(CommandLine options)
    {
        int frames = options.Number("frames", 900);
        dice = new Dice((ulong)options.Number("seed", 9));
        using Crowd crowd = new(withBodies: false);
        using (crowd.Peer.Enter())
        {
            ObjManager registry = Field.Begin(crowd.Peer);
            for (int i = 0; i < Crowd.Characters; i++)
                Join(registry, crowd, i);
            registry.PrepareShots();
            BeginInTheMiddle();

            for (int i = 0; i < WarmUp; i++)
                LogicFrame(i);
            toll.Clear();
            long bullets = 0;
            // Command has counted through the warm-up as well, so the count starts again here, as
            // the sum of health does below.
            shots = 0;
            long hit = Points();
            for (int i = WarmUp; i < WarmUp + frames; i++)
            {
                LogicFrame(i);
                // Adds up those present after each frame; divided by the frames this gives the
                // mean number in flight.
                bullets += registry.ObjPool.getOnList().Count(o => o is Bullet);
            }
            toll.Print();
            Measure.Print("shots-per-logic-frame", (double)shots / frames, "shots");
            Measure.Print("bullets-in-the-air", (double)bullets / frames, "bullets");
            Measure.Print("damage-per-logic-frame", (hit - Points()) / (double)frames, "points");
        }
    }

    // The first forty stand in pairs some 20 to 60 m apart and fire at each other; the others run about between them.
    void Join(ObjManager registry, Crowd crowd, int i)
    {
        Player player = registry.CreatPlayerByCharId(101010000, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
        player.charData.camp = 1 + i % 2;
        // So much health that nobody falls during the run and the load stays even.
        player.charData.SetHp(100_000_000, 100_000_000);
        V3 place = i < Firing && i % 2 == 1 ? players[i - 1].trans.Position + new V3(0, 0, dice.Range(20, 60)) : crowd.TownPlace(dice);
        // Taken after the place is settled, because the partner's ground may lie higher or lower;
        // everybody drops the last 4.
        place.Y = crowd.Ground.HeightAt(place.X, place.Z) + 4;
        player.trans.Position = place;
        Field.Arm(player, Guns[i % Guns.Length], 1);
        players.Add(player);
        homes.Add(place);
    }

    /// <summary>Everybody has been hurt by others before and has gathered anger, as after some minutes of a battle.</summary>
    void BeginInTheMiddle()
    {
        foreach (Player player in players)
        {
            player.charData.AngerCur = player.charData.AngerMax;
            // Each is hurt once by every fifth player: with a hundred players 20 hurts of 1 point,
            // 2,000 in all.
            for (int i = 0; i < players.Count; i += 5)
                player.DoHurt(new HurtInfo { atkerPvpId = players[i].charData.PvpId, damage = 1 }, false, 0);
        }
    }

    /// <summary>
    /// Summed as long: 100 players with 100,000,000 points make 10,000,000,000, far above what an
    /// int holds.
    /// </summary>
    long Points() => players.Sum(p => (long)p.charData.HPCur);

    void LogicFrame(int frame)
    {
        for (int i = 0; i < players.Count; i++)
            Command(i, frame);
        // The commands above stay outside the timing. The static lambda captures nothing, so it
        // adds no closure to what is measured.
        toll.Run(static () => Field.Step(Peer.Current));
    }

    void Command(int i, int frame)
    {
        Player player = players[i];
        if (i < Firing)
        {
            // From the player's own camera to the partner's chest, worked out anew each frame
            // because both may move.
            V3 way = players[i ^ 1].getBodyTransform(HumanBone.UpperChest).Position - player.cameraCtrl.Node.Position;
            V3 aim = SimMath.ReadEuler(SimMath.Look(way)) - player.cameraCtrl.targetLookAt;
            // DeltaAngle from 0 brings the angle into the range from -180 to 180, so 350 becomes
            // -10 and the camera gets no jump at the full turn. The vertical angle counts the
            // other way, hence its minus.
            player.cameraCtrl.angleH = SimMath.DeltaAngle(0, aim.Y);
            player.cameraCtrl.angleV = -SimMath.DeltaAngle(0, aim.X);
            // Nobody stops to reload.
            Weapon_GunData gun = player.weaponSystem.getActiveGun()!.gunD;
            // What is missing from the magazine was fired since the last refill: 28 left of 30
            // adds 2 shots. It must be read before the next line fills it up.
            shots += gun.FullMagzine - gun.CurrentMagzine;
            gun.CurrentMagzine = gun.FullMagzine;
            // Whoever pressed too early lets go and presses again.
            if (!player.charData.Btn_Fire)
                player.GetCmdPart().On_Attack(1, 0);
            else if (player.charData.currentUpLayerAction == GameEnum.ActionLabel.UpIdle)
                player.GetCmdPart().On_Attack(0, 0);
        }
        else if ((frame + i * 7) % 30 == 0)
        {
            V3 back = homes[i] - player.trans.Position;
            // Farther than 40 from home a runner heads straight back, level with the ground;
            // nearer, it takes any direction. This keeps the crowd spread as it began.
            V3 way = SimMath.Length(back) > 40 ? SimMath.Normalize(back with { Y = 0 }) : SimMath.Euler(0, dice.Range(0, 360), 0) * new V3(0, 0, 1);
            player.GetCmdPart().On_Joy_Move(way, dice.Next() % 2 == 0, false, 360, false);
        }
    }
}
