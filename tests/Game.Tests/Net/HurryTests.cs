namespace LastCamp.Game.Tests.Net;

/// <summary>
/// People on slow lines press key after key, and then rest. Their own devices did it all ahead of the battle, and some of it in another order; what
/// each then has of its player must be what the server has of him.
/// </summary>
public sealed class HurryTests
{
    const int Rushes = 12, Pictures = 30;

    static readonly object[] Tried =
    [
        Key.G, Key.G, Key.D1, Key.D1, Key.D2, Key.D2, Key.D3, Key.D3, Key.Tab, Key.F, Key.E, Key.E, Key.E, Key.R, Key.R, Key.Q, Key.Z, Key.J, Key.Space, Key.LeftCtrl, Key.W,
        MouseButton.Left, MouseButton.Left, MouseButton.Left, MouseButton.Right, 204010001, 204010001, 300600001, 300500001, // and a grenade, a bandage, a cell
    ];

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Whoever_rests_is_the_same_for_all_as_on_his_own_device(int seed)
    {
        var dice = new Random(seed);
        using var battle = new SharedBattle(bots: 0, delay: 75, jitter: 40);
        Person[] people = [.. ((int[])[101010000, 101020000, 101060000]).Select(fighter => new Person(battle.Join($"{fighter}", fighter: fighter).Program.Peer, battle.Server.Peer))];
        battle.AwaitFight();
        battle.Run(3);
        foreach (Peer program in people.Select(static person => person.Own).Append(battle.Server.Peer))
        {
            using Peer.Scope _ = program.Enter();
            (GameSettings.Instance.modeType, InputSetting.Instance.NeedAutoPick) = (GameEnum.BattleModeType.BattleRoyale, false);
            EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        }
        List<string> parted = [];
        for (int rush = 0; rush < Rushes; rush++)
        {
            foreach (Person person in people)
                person.Prepare(dice);
            battle.Run(1);
            for (int picture = 0; picture < 300; picture++)
            {
                foreach (Person person in people)
                    person.Move(picture);
                battle.Run(1.0 / Pictures);
            }
            foreach (Person person in people)
                person.Look();
            battle.Run(1);
            parted.AddRange(people.Select(static person => person.Compare()).OfType<string>().Select(what => $"Rush {rush} of {what}"));
        }
        Assert.True(parted.Count == 0, string.Join('\n', parted));
    }

    /// <summary>More of them can be asked for, to search for new faults.</summary>
    public static TheoryData<int> Seeds => [.. (Environment.GetEnvironmentVariable("SEEDS") ?? "2 11 13 17").Split(' ').Select(int.Parse)];

    sealed class Person(Peer own, Peer server)
    {
        const float Near = 0.3f; // metres

        readonly List<(object What, int From, int To)> keys = [];
        readonly List<string> course = [];
        HashSet<string> differences = [], known = [];
        string last = "";
        int number;

        public Peer Own => own;

        /// <summary>Thinks out a rush, and gets what he needs for it.</summary>
        public void Prepare(Random dice)
        {
            using (own.Enter())
                number = ObjManager.MyPlayer?.charData.PvpId ?? number;
            In(server, static player => Belongings.Supply(player));
            keys.Clear();
            course.Clear();
            for (int i = 0, at = 1; i < 6; i++, at += dice.Next(2) == 0 ? dice.Next(1, 5) : dice.Next(5, 30))
                keys.Add((Tried[dice.Next(Tried.Length)], at, at + dice.Next(1, dice.Next(2) == 0 ? 5 : 36)));
        }

        public void Move(int picture)
        {
            using (own.Enter())
            {
                var input = new InputFrame();
                foreach ((object what, int from, int to) in keys)
                {
                    if (what is int item && picture == from && ObjManager.MyPlayer is { } player && player.GetBagPart().GetItemById(item) is { } held)
                        player.GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.UseItem, held.getItemPvpId(), 0);
                    else if (what is Key key && picture >= from && picture < to)
                        input.Keys.Add(key);
                    else if (what is MouseButton button && picture >= from && picture < to)
                        input.Buttons.Add(button);
                }
                Input.Feed(input);
            }
            string here = "", there = "";
            In(own, player => here = Belongings.Course(player));
            In(server, player => there = Belongings.Course(player));
            if (last != here + there)
                course.Add($"    {picture}: {here}\n         {there}");
            last = here + there;
        }

        /// <summary>What has differed since the last look, but not after the last rush; null for nothing.</summary>
        public string? Compare()
        {
            HashSet<string> before = differences;
            Look();
            string[] news = [.. differences.Intersect(before).Except(known)];
            known = differences;
            return news.Length == 0 ? null : $"{number}, {string.Join(", ", keys)}:\n  {string.Join("\n  ", news)}\n{string.Join('\n', course)}";
        }

        public void Look()
        {
            SortedDictionary<string, string> here = Tell(own, out V3 at), there = Tell(server, out V3 seen);
            differences = [.. here.Where(thing => there.GetValueOrDefault(thing.Key) != thing.Value).Select(thing => $"{thing.Key}: {thing.Value}, {there.GetValueOrDefault(thing.Key)} on the server")];
            if (SimMath.Distance(at, seen) > Near)
                differences.Add($"place: {at}, {seen} on the server");
        }

        SortedDictionary<string, string> Tell(Peer program, out V3 at)
        {
            (SortedDictionary<string, string> all, V3 place) = ([], default);
            In(program, player =>
            {
                (all, place) = (Belongings.Of(player), player.nodeTrans.Position);
                all["anger and stamina"] = $"{player.charData.AngerCur} and {player.charData.StaminaCur}";
                all["next number"] = $"{player.charData.SyncObjID}";
                all["health"] = $"{player.charData.HPCur} and {player.charData.ShieldCur}";
            });
            at = place;
            return all;
        }

        /// <summary>Nothing is done to whoever is out.</summary>
        void In(Peer program, Action<Player> deed)
        {
            using Peer.Scope _ = program.Enter();
            if (ObjManager.Instance.GetCharacterByPvpId(number) is { } player && !player.IsDeadState())
                deed(player);
        }
    }
}
