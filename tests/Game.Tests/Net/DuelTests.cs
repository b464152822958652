using LastCamp.Game.Tests.Combat;

namespace LastCamp.Game.Tests.Net;

/// <summary>Two people on bad lines run about, shoot at each other and strike. What their own devices say of that is all true.</summary>
public sealed class DuelTests
{
    const int Pictures = 30, Seconds = 40, SilencesApart = 13, Ember = 101040000, Wren = 101060000;

    [Theory]
    [InlineData(75, 30, 0.05, 0, 1)]
    [InlineData(150, 60, 0.14, 0, 2)]
    [InlineData(150, 60, 0.14, 4, 3)]
    [InlineData(75, 30, 0.05, 0, 4, true)]
    [InlineData(75, 30, 0.05, 0, 6, true)]
    [InlineData(150, 60, 0.14, 0, 19, true)]
    public void Honest_people_are_believed(int delay, int jitter, double lost, int silence, int seed, bool hurry = false)
    {
        using var battle = new SharedBattle(bots: 0, delay: delay, jitter: jitter, lost: lost);
        Duellist[] both = [.. ((int[])[Ember, Wren]).Select((fighter, i) => new Duellist(battle.Join($"{i}", fighter: fighter).Program.Peer, seed * 10 + i) { Hurries = hurry })];
        battle.AwaitFight();
        battle.Run(4);
        foreach (Peer program in both.Select(static one => one.Own).Append(battle.Server.Peer))
        {
            using Peer.Scope _ = program.Enter();
            EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
            List<Player> people = ObjManager.Instance.GetCharOnList();
            people.ForEach(static player => player.charData.SetHp(1_000_000, 1_000_000));
            // They came as mates.
            (people[0].charData.camp, people[1].charData.camp) = (1, 2);
        }
        using (battle.Server.Peer.Enter())
            ObjManager.Instance.GetCharOnList()[0].GetCmdPart().On_Put(ObjManager.Instance.GetCharOnList()[1].nodeTrans.Position + new V3(0, 0, 5));
        battle.Run(1);
        for (int picture = 0; picture < Seconds * Pictures; picture++)
        {
            foreach (Duellist one in both)
                one.Move(picture);
            battle.IsCut = picture % (SilencesApart * Pictures) > (SilencesApart - silence) * Pictures;
            battle.Run(1.0 / Pictures);
        }
        using Peer.Scope server = battle.Server.Peer.Enter();
        Refusals refusals = SyncServerGameFrame.Instance!.Refusals;
        Assert.True(!refusals.Sum().Any(), string.Join('\n', refusals.Sum().Concat(battle.Server.Problems).Concat(refusals.Highest.Select(static limit => $"{limit}"))));
        Assert.InRange(ObjManager.Instance.GetCharOnList().Sum(static player => player.charData.HPCur), 0, 2_000_000 - 200);
    }

    /// <summary>Turns to the other, comes near, and holds the trigger now and then. At times he takes his blade, or looks elsewhere.</summary>
    sealed class Duellist(Peer own, int seed)
    {
        const float FastestTurn = 14, Near = 8; // degrees in a picture, metres

        static readonly Key[] Ways = [Key.A, Key.D, Key.Space, Key.LeftShift, Key.Q, Key.LeftCtrl];

        readonly Random dice = new(seed);
        static readonly Key[] Mashed = [Key.D1, Key.D3, Key.V, Key.Q, Key.Q, Key.R];
        Key way = Key.A, mashed;
        bool hasBlade, looksAway;

        public Peer Own => own;

        /// <summary>He presses key after key, whatever his hands are doing.</summary>
        public bool Hurries { get; init; }

        public void Move(int picture)
        {
            using Peer.Scope _ = own.Enter();
            if (ObjManager.MyPlayer is not { } player || ObjManager.Instance.GetCharOnList().Find(other => other != player) is not { } rival)
                return;
            var input = new InputFrame();
            if (picture % 20 == 0)
                (way, looksAway) = (Ways[dice.Next(Ways.Length)], dice.Next(6) == 0);
            if (picture % 240 == 0)
                input.Keys.Add((hasBlade = !hasBlade) ? Key.D3 : Key.D1);
            else if (picture % 150 == 100)
                input.Keys.Add(Key.R);
            if (Hurries && picture % 3 == 0)
                mashed = Mashed[dice.Next(Mashed.Length)];
            if (Hurries && picture % 3 < 2)
                input.Keys.Add(mashed);
            input.Keys.Add(way);
            Turn(player, SimMath.Normalize(rival.Chest() - player.cameraCtrl.Node.Position) * (looksAway ? -1 : 1));
            if (looksAway || SimMath.Distance(rival.nodeTrans.Position, player.nodeTrans.Position) > (hasBlade ? 1.5f : Near))
                input.Keys.Add(Key.W);
            if (picture % 45 < 30)
                input.Buttons.Add(MouseButton.Left);
            Input.Feed(input);
        }

        static void Turn(Player player, V3 to)
        {
            CameraCtrl eye = player.cameraCtrl;
            float yaw = SimMath.DeltaAngle(eye.GetH(), SimMath.Atan2(to.X, to.Z) * SimMath.Degrees), pitch = SimMath.Asin(to.Y) * SimMath.Degrees - eye.GetV();
            eye.SetHV(eye.GetH() + Math.Clamp(yaw, -FastestTurn, FastestTurn), eye.GetV() + Math.Clamp(pitch, -FastestTurn, FastestTurn));
            player.GetCmdPart().On_MouseMove(0, 0, eye.GetH(), eye.GetV(), 0, 0, 0);
        }
    }
}
