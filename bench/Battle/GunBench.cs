/*
 * Compares guns by firing them and by arithmetic. For each gun and distance, Fire drives sixty
 * Shooters through every allowed style, and the best average becomes "fired"; AllHit works out
 * "body" and "head first" as if no shot missed. In each frame the Shooters give their commands,
 * the world steps once, and then they count and aim again. Show prints the times with their ranks,
 * and Judge ranks only the fired ones. The Shooters are made once and used again, so Begin must
 * clear what the last run left.
 */
using LastCamp.Game;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.GameData;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>
/// How long each gun needs to beat somebody, by distance. Real guns fire at real bodies; the person behind them looks at the chest and
/// takes two thirds of the recoil back.
/// </summary>
sealed class GunBench : IBench
{
    /// <summary>
    /// Sixty lanes fire at once and are averaged, so that one lucky spread does not decide a gun's
    /// time.
    /// </summary>
    const int Lanes = 60;
    const float LaneWidth = 70;
    /// <summary>
    /// Logic frames that a run may take, including those spent getting ready.
    /// </summary>
    const int Patience = 150;

    /// <summary>After a short burst the finger rests for so many logic frames.</summary>
    const int Rest = 4;

    const int Burst = 3;
    /// <summary>
    /// The part of the gathered kick that stays in the aim.
    /// </summary>
    const float KickLeft = 1 / 3f;

    static readonly int[] Distances = [5, 25, 60, 150];
    static readonly int[] Points = [100, 200];

    readonly List<Shooter> shooters = [];

    public string Name => "guns";
    public string About => "seconds that each gun needs for 100 and 200 points at 5, 25, 60 and 150 m";

    public void Run(CommandLine options)
    {
        using Peer peer = new();
        using Peer.Scope _ = peer.Enter();
        BoxCollider floor = new Node("Floor") { Layer = 20, Static = true, Position = new V3(0, -0.5f, 0) }.Add<BoxCollider>();
        // The floor reaches 5000 either way, and the last lane is at 59 * 70 = 4130.
        floor.Size = new V3(10000, 1, 10000);
        ObjManager registry = Field.Begin(peer);
        for (int i = 0; i < Lanes; i++)
            shooters.Add(new Shooter(registry, new V3(i * LaneWidth, 0, 0)));

        // Rows that link to another row are left out, so each gun is measured by its own row only.
        ExcelData.GunWpItem[] guns = [.. ExcelData.GunWp.Values.Where(g => g.Id == g.WeaponLink)];
        var times = new Dictionary<(string Way, int Gun, int Distance, int Points), float>();
        foreach (ExcelData.GunWpItem gun in guns)
        {
            foreach (int distance in Distances)
                Fire(gun, distance, times);
        }
        foreach (string way in (string[])["body", "head first", "fired"])
            Show(way, guns, times);
        Judge(guns, times);
    }

    void Fire(ExcelData.GunWpItem row, int distance, Dictionary<(string, int, int, int), float> times)
    {
        // The lowest average over all styles, one for each entry of Points; the best style may
        // differ between 100 and 200 points.
        float[] best = [float.MaxValue, float.MaxValue];
        // Nobody looks for the sight at five metres, and nobody does without it at sixty.
        foreach (bool scope in distance < 10 ? (bool[])[false] : distance < 40 ? [false, true] : [true])
        {
            foreach (bool bursts in (bool[])[false, true])
            {
                foreach (Shooter shooter in shooters)
                    shooter.Begin(row.Id, distance, scope, bursts);
                // Ends early once every lane has taken the full 200 points.
                for (int frame = 0; frame < Patience && shooters.Exists(s => !s.Done); frame++)
                {
                    foreach (Shooter shooter in shooters)
                        shooter.Command();
                    Field.Step(Peer.Current);
                    foreach (Shooter shooter in shooters)
                        shooter.Look();
                }
                // A lane that never got there counts with the whole of Patience, so a gun that
                // misses much is slowed down and not left out.
                for (int i = 0; i < Points.Length; i++)
                    best[i] = Math.Min(best[i], shooters.Average(s => s.SecondsFor(i)));
            }
        }
        for (int i = 0; i < Points.Length; i++)
        {
            times[("fired", row.Id, distance, Points[i])] = best[i];
            times[("body", row.Id, distance, Points[i])] = AllHit(row, distance, Points[i], false);
            times[("head first", row.Id, distance, Points[i])] = AllHit(row, distance, Points[i], true);
        }
    }

    /// <summary>The time of the shot that ends it when every one hits.</summary>
    float AllHit(ExcelData.GunWpItem row, int distance, int points, bool headFirst)
    {
        // Relies on Fire having just armed the first lane with this row's gun; the damage is asked
        // of that gun, not of the row.
        Gun gun = shooters[0].Gun;
        // Damage is rounded up for each bullet and then multiplied by the bullets of one shot, as
        // if all of them struck.
        int body = (int)MathF.Ceiling(DamageHelper.GetGunDamage(gun, distance, GameEnum.HitPos.Chest)) * gun.gunD.BulletNum;
        int head = (int)MathF.Ceiling(DamageHelper.GetGunDamage(gun, distance, GameEnum.HitPos.Head)) * gun.gunD.BulletNum;
        // Without damage the loop below would never end. Infinity is printed as a dash.
        if (body == 0)
            return float.PositiveInfinity;
        int shots = 1;
        // The first shot is already taken off. For 100 points with 30 to the body and 60 to the
        // head, the body alone needs 4 shots, and a head shot first makes it 3.
        for (int left = points - (headFirst ? head : body); left > 0; left -= body)
            shots++;
        // The first shot falls at time 0, so only the gaps count. In burst fire with a FireCount
        // of 3, the fifth shot comes one FireRate and one FireInterval after the first.
        return gun.gunD.FireType == GameEnum.FireType.BURST
            ? (shots - 1) / row.FireCount * row.FireRate + (shots - 1) % row.FireCount * row.FireInterval
            : (shots - 1) * row.FireRate;
    }

    static void Show(string way, ExcelData.GunWpItem[] guns, Dictionary<(string, int, int, int), float> times)
    {
        Console.WriteLine($"{way,-12}{string.Concat(Points.SelectMany(p => Distances.Select(d => $"{p + "/" + d + "m",9}")))}");
        foreach (ExcelData.GunWpItem gun in guns)
        {
            Console.Write($"  {gun.Name,-10}");
            foreach (int points in Points)
            {
                foreach (int distance in Distances)
                {
                    float time = times[(way, gun.Id, distance, points)];
                    // Guns within 0.005 s share a place, because two decimals would hardly show
                    // the difference. Only places 1 to 3 are printed.
                    int place = 1 + guns.Count(other => times[(way, other.Id, distance, points)] < time - 0.005f);
                    Console.Write(float.IsFinite(time) ? $"{time,7:0.00}{(place <= 3 ? (char)('0' + place) : ' '),-2}" : $"{"-",7}  ");
                }
            }
            Console.WriteLine();
        }
    }

    /// <summary>A gun is fair when it is fired among the best three somewhere, and nowhere near the best everywhere.</summary>
    static void Judge(ExcelData.GunWpItem[] guns, Dictionary<(string, int, int, int), float> times)
    {
        int unfair = 0;
        foreach (ExcelData.GunWpItem gun in guns)
        {
            var places = new List<int>();
            // Eight places for each gun, from two point counts and four distances. Equal times
            // share a place here too, but with no tolerance.
            foreach (int points in Points)
                places.AddRange(Distances.Select(d => 1 + guns.Count(other => times[("fired", other.Id, d, points)] < times[("fired", gun.Id, d, points)])));
            // Unfair is a gun that is first in all eight places, or among the first three in none.
            if (places.All(p => p == 1) || !places.Exists(p => p <= 3))
                unfair++;
            Measure.Print($"best-places-of-{gun.Name}", places.Count(p => p <= 3), "of 8");
        }
        Measure.Print("unfair-guns", unfair, "guns");
    }

    /// <summary>One person with a gun and somebody who stands before it.</summary>
    sealed class Shooter
    {
        readonly Player player, target;
        readonly V3 place;
        bool scope, bursts, presses;
        /// <summary>
        /// fired counts rounds since the last press, start is the frame of the first shot with 0
        /// for none yet, and magazine is what the gun held before the step.
        /// </summary>
        int fired, sinceRelease, waits, start, magazine;
        /// <summary>
        /// kick is the sum of the turns that the game gave the view, set the angles that Look wrote
        /// last.
        /// </summary>
        V2 kick, set;
        /// <summary>
        /// Time to each entry of Points, or -1 while it is not reached.
        /// </summary>
        readonly float[] seconds = new float[Points.Length];

        public Shooter(ObjManager registry, V3 place)
        {
            this.place = place;
            player = registry.CreatPlayerByCharId(101020000, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
            target = registry.CreatPlayerByCharId(101020000, null, GameEnum.CtrlType.NetCtrl, -1, true)!;
            (player.charData.camp, target.charData.camp) = (1, 2);
            // Everybody's stream starts at the same numbers; here each lane shall have its own luck.
            RandomSeed.inst.SetSeedIndex(player.charData.PvpId, player.charData.PvpId * 37 % 1000);
            player.charData.SR_FireMode = player.charData.ShotGun_FireMode = GameEnum.FireMode.DirectFire;
            player.charData.SR_DownFire = player.charData.ShotGun_DownFire = true;
        }

        public Gun Gun { get; private set; } = null!;
        /// <summary>
        /// Looks at the last entry alone: whoever has lost 200 points has lost 100 as well.
        /// </summary>
        public bool Done => seconds[^1] >= 0;
        public float SecondsFor(int i) => seconds[i] >= 0 ? seconds[i] : Patience * GameStep;

        static float GameStep => Game.App.GameSettings.Instance.fixDeltaTime;

        public void Begin(int gunId, int distance, bool scope, bool bursts)
        {
            (this.scope, this.bursts) = (scope, bursts);
            // Trigger, sight and running action of the last run are let go before the gun is
            // changed or the players are moved.
            player.GetCmdPart().On_Attack(0, 0);
            player.GetCmdPart().On_Aimming(0);
            player.doActionSkillByLabel("UpIdle", 0, false, default, 0);
            // A gun is armed only when it differs, so the runs of one gun at several distances and
            // styles share it.
            if (Gun?.getItemId() != gunId)
                Gun = (Gun)Field.Arm(player, gunId, 1);
            (player.trans.Position, target.trans.Position) = (place, place + new V3(0, 0, distance));
            Gun.StopFire();
            Array.Fill(seconds, -1);
            kick = set = default;
            fired = start = sinceRelease = 0;
            presses = false;
            player.cameraCtrl.Reset();
            waits = 30;
            // Only turns the view to the chest: waits is still 30, so nothing is counted, and set
            // is empty, so no kick is taken.
            Look();
        }

        public void Command()
        {
            // The first 29 calls prepare. The sight goes up on the tenth, which leaves it time
            // before the first press.
            if (--waits > 0)
            {
                if (scope && waits == 20)
                    player.GetCmdPart().On_Aimming(1);
                // What an earlier burst still does must not count.
                Gun.gunD.CurrentMagzine = Gun.gunD.GetRealFullMagazine();
                // Life is kept at 1000 and the shield at 0 until firing begins, so the points are
                // simply what is missing from 1000.
                target.charData.SetHp(1000, 1000);
                target.charData.SetShield(0, target.charData.ShieldMax);
                return;
            }
            // Release and press are branches of one choice, so at least a frame lies between them
            // and the game sees the trigger go up.
            if (presses && Releases())
            {
                presses = false;
                sinceRelease = 0;
                player.GetCmdPart().On_Attack(0, 0);
            }
            else if (!presses && ++sinceRelease >= (bursts && fired >= Burst ? Rest : 1))
            {
                presses = true;
                // Cleared only on pressing, since until then it tells whether the last press was a
                // full burst and needs the long rest.
                fired = 0;
                player.GetCmdPart().On_Attack(1, 0);
            }
            // Noted before the step, so that Look finds the shots of this step alone.
            magazine = Gun.gunD.CurrentMagzine;
        }

        /// <summary>
        /// Semi-automatic guns are let go on the frame after each press, others only in burst style
        /// after three rounds; otherwise the trigger stays down.
        /// </summary>
        bool Releases() => Gun.gunD.FireType == GameEnum.FireType.SEMI || (bursts && fired >= Burst);

        /// <summary>Counts shots and points, and brings the eye back to the chest, but for a part of the kick.</summary>
        public void Look()
        {
            if (waits <= 0)
            {
                // A reload raises the magazine and would give a negative number, which counts as
                // no shot.
                int shots = Math.Max(0, magazine - Gun.gunD.CurrentMagzine);
                fired += shots;
                if (shots > 0 && start == 0)
                    start = ObjManager.CurrRenderFrameId;
                for (int i = 0; i < Points.Length; i++)
                {
                    // The clock runs from the first shot, not the press, so a gun that does it
                    // with one shot gets 0.
                    if (seconds[i] < 0 && target.charData.HPCur <= 1000 - Points[i])
                        seconds[i] = (ObjManager.CurrRenderFrameId - start) * GameStep;
                }
            }
            var rig = player.cameraCtrl;
            // What the view has turned since the last write is taken as recoil. The first time
            // there is nothing to compare with.
            if (set != default)
                kick += new V2(rig.angleH, rig.angleV) - set;
            V3 aim = SimMath.ReadEuler(SimMath.Look(target.getBodyTransform(HumanBone.UpperChest).Position - rig.Node.Position)) - rig.targetLookAt;
            // The view is set to the chest plus a third of the kick so far: 3 degrees gathered
            // leave it 1 degree off. DeltaAngle brings the angles near zero, and the sign of the
            // upright one is turned for the rig.
            set = new V2(SimMath.DeltaAngle(0, aim.Y), -SimMath.DeltaAngle(0, aim.X)) + kick * KickLeft;
            (rig.angleH, rig.angleV) = (set.X, set.Y);
        }
    }
}
