/*
 * Judges how natural the bots look, from samples taken once in each logic frame. Look sorts the
 * players: persons are checked only for mates in their line of fire, and living bots go on to
 * Judge, which compares them with their state from the last look. Count turns conditions that hold
 * frame after frame into stretches and keeps only the long ones. Tell turns the sums into shares
 * of the frames in which bots were looked at, so it comes last.
 */
using System.Globalization;
using LastCamp.Game;
using LastCamp.Game.Bots;
using LastCamp.Game.Combat;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Counts what makes bots look like machines: long bursts, walls stared at, enemies at their elbow overlooked, heads that whirl round, and mates who stand in each other or before a person's gun.</summary>
sealed class Manners
{
    /// <summary>
    /// Near, Wall, Slow, Huddle, Aim and Body are lengths, Whirl is an angle in degrees between two
    /// looks.
    /// </summary>
    const float FramesPerSecond = 15, Near = 6, Wall = 1.5f, Slow = 0.03f, Whirl = 40, Huddle = 0.8f, Aim = 15, Body = 0.5f;
    /// <summary>
    /// LongBurst is in rounds. Notices is in frames, so a bad habit must last a second before it
    /// counts.
    /// </summary>
    const int LongBurst = 12, Notices = 15;

    /// <summary>
    /// Stares, Overlooks and Huddles hold the length in frames of the stretch now running, 0 when
    /// there is none.
    /// </summary>
    sealed class Bot
    {
        public int Burst, Rounds, Stares, Overlooks, Huddles;
        public V3 At, Ahead;
    }

    readonly Dictionary<int, Bot> bots = [];
    readonly List<int> bursts = [];
    readonly List<(int Frames, string What)> worst = [];
    int seen, frames, whirls, stares, overlooked, huddles, emptied, aims, crossed;

    public void Look(int seed)
    {
        // Pictures may come faster than logic frames.
        if (seen == ObjManager.CurrRenderFrameId)
            return;
        seen = ObjManager.CurrRenderFrameId;
        foreach (Player player in ObjManager.Instance.GetCharOnList())
        {
            if (player.charData.isBeginNoCtrl)
                continue;
            if (!player.charData.Is_AI)
            {
                if (IsUp(player) && player.charData.isInBattle)
                {
                    // aims counts the frames of persons who are up and in battle, crossed those
                    // among them with a mate in the way.
                    aims++;
                    crossed += ObjManager.Instance.GetCharOnList().Exists(mate => StandsBefore(player, mate)) ? 1 : 0;
                }
                continue;
            }
            if (!bots.TryGetValue(player.charData.PvpId, out Bot? bot))
                bots[player.charData.PvpId] = bot = new Bot();
            if (!IsUp(player))
            {
                // Forgetting the bot drops its open burst and stretches, and on its return the old
                // place and view can't pass for standing still or whirling round.
                bots.Remove(player.charData.PvpId);
                continue;
            }
            // Counted once per bot and frame, as the base for all shares in Tell.
            frames++;
            Judge(player, bot, string.Create(CultureInfo.InvariantCulture, $"{player.charData.PvpId} {seed}:{ObjManager.CurrRenderFrameId} at {player.trans.Position.X:0.0} {player.trans.Position.Y:0.0} {player.trans.Position.Z:0.0}"));
        }
    }

    static bool IsUp(Player player) => !player.IsDeadState() && player.charData.serverDead == GameEnum.CharDeadState.Live && !RoyaleWatch.Flies(player);

    /// <summary>
    /// Splits the way to the mate into a part along the view and a rest aside. 10 m ahead and 0.3 m
    /// aside stands before the gun; 0.6 m aside does not, nor does anybody behind or 15 m away.
    /// </summary>
    static bool StandsBefore(Player person, Player mate)
    {
        if (mate == person || mate.charData.camp != person.charData.camp || !IsUp(mate))
            return false;
        V3 ahead = person.cameraCtrl.Node.Forward, way = mate.getBodyTransform(HumanBone.UpperChest).Position - person.getBodyTransform(HumanBone.UpperChest).Position;
        float far = V3.Dot(way, ahead);
        return far is > 0 and < Aim && SimMath.Length(way - ahead * far) < Body;
    }

    void Judge(Player player, Bot bot, string where)
    {
        string doing = AIManager.Instance.AIList.Find(mind => mind.PvpId == player.charData.PvpId)?.Doing ?? "";
        int rounds = player.weaponSystem.getActiveGun()?.gunD.CurrentMagzine ?? 0;
        // Adds what left the magazine since the last look, which may be several rounds.
        if (player.charData.Btn_Fire && rounds < bot.Rounds)
            bot.Burst += bot.Rounds - rounds;
        // A burst ends with the trigger let go or the magazine empty, even if the trigger is still
        // held then.
        if ((!player.charData.Btn_Fire || rounds == 0) && bot.Burst > 0)
        {
            bursts.Add(bot.Burst);
            emptied += rounds == 0 ? 1 : 0;
            bot.Burst = 0;
        }
        bot.Rounds = rounds;

        V3 eye = player.cameraCtrl.Node.Position, ahead = player.cameraCtrl.Node.Forward, at = player.trans.Position;
        // An empty Ahead marks the first look, when there is no earlier view to compare.
        whirls += bot.Ahead != default && SimMath.Angle(ahead, bot.Ahead) > Whirl ? 1 : 0;
        bool stands = SimMath.Distance(at, bot.At) < Slow;
        (bot.Ahead, bot.At) = (ahead, at);
        V3 chest = player.getBodyTransform(HumanBone.UpperChest).Position;
        // The view is laid flat first, so a bot looking down at the ground before it does not pass
        // for one staring at a wall.
        bool walled = Physics.Ray(chest, ahead with { Y = 0 }, out _, Wall, LayerHelper.GetGroundLayerMask());
        Count(stands && walled, ref bot.Stares, ref stares, "stared at a wall", where, doing);

        bool overlooks = false, huddled = false;
        foreach (Player other in ObjManager.Instance.GetCharOnList())
        {
            if (other == player || !IsUp(other))
                continue;
            // Measured from chest to chest, and the angle below is taken on the flat, so an enemy
            // on a stair above is judged by direction only.
            V3 way = other.getBodyTransform(HumanBone.UpperChest).Position - chest;
            float far = SimMath.Length(way);
            if (other.charData.camp == player.charData.camp)
                huddled |= far < Huddle;
            else if (far < Near && SimMath.Angle(ahead with { Y = 0 }, way with { Y = 0 }) > 60)
                overlooks |= ReferenceEquals(DamageHelper.RayGetCharacter_HitPoint(chest, way, Near, player, player.charData.camp), other);
        }
        Count(overlooks, ref bot.Overlooks, ref overlooked, "overlooked somebody at his elbow", where, doing);
        Count(huddled, ref bot.Huddles, ref huddles, "stood in a mate", where, doing);
    }

    /// <summary>
    /// Adds up a stretch while the condition holds and books it when it ends: 20 frames add 20 to
    /// the sum and one entry to the worst, 14 frames add nothing.
    /// </summary>
    void Count(bool now, ref int lasts, ref int all, string what, string where, string doing)
    {
        if (now)
        {
            lasts++;
            return;
        }
        if (lasts >= Notices)
        {
            all += lasts;
            worst.Add((lasts, $"{what}, {where}, {doing}"));
        }
        lasts = 0;
    }

    public void Tell()
    {
        // At least 1 as divisor, so that a battle without bots gives 0 and not an error in the
        // numbers.
        double Share(int count) => 100.0 * count / Math.Max(1, frames);
        // Sorted so that places in the list are ranks: of 20 bursts, number 10 is the median and
        // number 18 begins the longest tenth.
        bursts.Sort();
        if (bursts.Count > 0)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"bursts {bursts.Count}: median {bursts[bursts.Count / 2]} rounds, longest tenth from {bursts[bursts.Count * 9 / 10]}, {100.0 * bursts.Count(b => b > LongBurst) / bursts.Count:0}% over {LongBurst}, {100.0 * emptied / bursts.Count:0}% ended with an empty magazine"));
        // 60 * 15 frames make a bot's minute: 30 whirls in 9000 frames are 3 a minute.
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"of the bots' time: stared at walls {Share(stares):0.00}%, overlooked enemies at their elbow {Share(overlooked):0.00}%, stood in a mate {Share(huddles):0.00}%; whirled round {60 * FramesPerSecond * whirls / Math.Max(1, frames):0.0} times a minute"));
        if (aims > 0)
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"of a fighting person's time a mate stood before his gun: {100.0 * crossed / aims:0.0}%"));
        foreach ((int lasted, string what) in worst.OrderByDescending(static w => w.Frames).Take(16))
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{lasted / FramesPerSecond:0.0} s {what}"));
    }
}
