namespace LastCamp.Game.Tests.World;

public class MapObjectTests
{
    static readonly V3 Place = new(100, 0, 100);

    [Fact]
    public void A_lift_takes_its_rider_up_without_a_hop_and_goes_back_when_he_steps_off()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        MoveCube lift = Lift(4);
        arena.Run();
        Player rider = arena.Join(Place + new V3(0, 0.1f, 0));

        for (int frame = 0; frame < 30; frame++)
        {
            arena.Run();
            Assert.InRange(rider.nodeTrans.Position.Y - lift.Node.Position.Y, -0.1f, 0.15f);
        }
        Assert.Equal(4, lift.Node.Position.Y);

        rider.nodeTrans.Position = Place + new V3(20, 0, 0);
        arena.Run(30);
        Assert.Equal(0, lift.Node.Position.Y);
        Assert.InRange(rider.nodeTrans.Position.Y, -0.1f, 0.2f);
    }

    /// <summary>He fell on it, so he never stepped off.</summary>
    [Fact]
    public void A_lift_raises_nobody_who_lives_on_elsewhere()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        MoveCube lift = Lift(20);
        arena.Run();
        Player rider = arena.Join(Place + new V3(0, 0.1f, 0));
        arena.Run(2);
        rider.recycleSelfImm();
        Player next = arena.Join(Place + new V3(50, 0, 0));
        Assert.Same(rider, next);
        arena.Join(Place + new V3(0, 0.1f, 0));
        for (int frame = 0; frame < 60; frame++)
        {
            arena.Run();
            Assert.InRange(next.nodeTrans.Position.Y, -0.1f, 0.2f);
        }
        Assert.InRange(lift.Node.Position.Y, 10, 20);
    }

    [Fact]
    public void A_shuttle_rests_at_each_end()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        MoveCube shuttle = Trigger<MoveCube>(Place, V3.One);
        shuttle.MovePos = Place + new V3(4, 0, 0);
        shuttle.isLoopMove = true;
        var at = new List<float>();
        for (int frame = 0; frame < 60; frame++)
        {
            arena.Run();
            at.Add(shuttle.Node.Position.X - Place.X);
        }
        Assert.InRange(at.Count(x => x == 4), 15, 17);
        Assert.InRange(at.Skip(20).Count(x => x == 0), 10, 17);
    }

    [Fact]
    public void A_platform_goes_where_the_battle_server_has_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        MoveCube lift = Trigger<MoveCube>(Place, V3.One);
        MoveCube.onSyncPosCmd(1, 100_500, 2_000, 100_000, 1, 0, 0);
        Assert.Equal((new V3(100.5f, 2, 100), true, false), (lift.Node.Position, lift.liftActivated, lift.backActivate));
        MoveCube.onSyncPosCmd(2, 0, 0, 0, 0, 0, 0);
        Assert.Equal(100.5f, lift.Node.Position.X);
    }

    /// <summary>
    /// The first comes from inside, the second from outside. Who plays somewhere is ahead of the others there, so devices don't agree who of two came
    /// first.
    /// </summary>
    [Theory]
    [InlineData(-90, 1)]
    [InlineData(90, 2)]
    [InlineData(-90, 1, 2)]
    [InlineData(-90, 2, 1)]
    public void A_door_swings_away_from_whoever_comes(float yaw, params int[] people)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        SceneDoor door = Trigger<SceneDoor>(Place, new V3(2, 2, 4));
        door.doortrans = new Node("Leaf", door.Node);
        arena.Run();
        foreach (int id in people)
        {
            arena.Join(Place + new V3(0, 0, id == 1 ? -1 : 1), id: id);
            arena.Run(2);
        }
        arena.Run(20);
        Assert.Equal(yaw, MathF.Round(SimMath.DeltaAngle(0, door.doortrans.LocalEuler.Y)));
    }

    [Fact]
    public void A_portal_leads_to_the_other_end_and_rests_for_a_second()
    {
        using var arena = new Arena(pictures: 4);
        using Peer.Scope _ = arena.Enter();
        Portal here = Trigger<Portal>(Place, V3.One), there = Trigger<Portal>(Place + new V3(30, 0, 0), V3.One);
        here.Id = there.Id = 5;
        there.m_Offset = new V3(0, 0, 3);
        GameSceneManager.Instance!.CollectPortals();
        arena.Run(20);
        Player player = arena.Join(Place);
        for (int picture = 0; picture < 12; picture++)
        {
            arena.RunPictures(1);
            // Nobody sees the land in between.
            Assert.True(player.nodeTrans.Position.X is < 101 or > 129, $"{player.nodeTrans.Position}");
        }
        Assert.InRange(SimMath.Distance(player.nodeTrans.Position, new V3(130, 0, 103)), 0, 0.5f);

        player.nodeTrans.Position = there.Node.Position;
        arena.Run(5);
        Assert.InRange(SimMath.Distance(player.nodeTrans.Position, there.Node.Position), 0, 0.5f);
    }

    [Fact]
    public void A_springboard_throws_up_whoever_steps_on_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Trigger<Springboard>(Place, V3.One);
        Player player = arena.Join(Place);
        float highest = 0;
        for (int frame = 0; frame < 40; frame++)
        {
            arena.Run();
            highest = MathF.Max(highest, player.nodeTrans.Position.Y);
        }
        Assert.InRange(highest, 5, 60);
    }

    /// <summary>He stands there, or goes there from so far away, and can't reach it in the air.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public void A_bot_whose_way_ends_on_a_springboard_gets_off_it(float away)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Trigger<Springboard>(Place, V3.One);
        Player bot = arena.Join(Place - new V3(0, 0, away));
        bot.charData.Is_AI = true;
        if (away > 0)
            bot.MoveToTargetPoint(Place, false, false, false, false);
        arena.Run(90);
        Assert.InRange(MathHelper.HorizontalDistance(bot.nodeTrans.Position, Place), 3, 60);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_people_take_a_portal_that_leads_out_of_the_ring(bool isBot)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        PoisonCircle ring = SafeZoneTests.Begin();
        while (ring.Status == PoisonCircleStatus.None)
            arena.Run();
        V3 inside = ring.OutterCenter, outside = inside + new V3(ring.OutterRadius + 50, 0, 0);
        Portal here = Trigger<Portal>(inside, V3.One), there = Trigger<Portal>(outside, V3.One);
        here.Id = there.Id = 5;
        GameSceneManager.Instance!.CollectPortals();
        Player player = arena.Join(inside);
        player.charData.Is_AI = isBot;
        arena.Run(2);
        Assert.Equal(isBot, PoisonCircleManager.Instance!.InCircle(player.nodeTrans.Position));
    }

    static MoveCube Lift(float height)
    {
        MoveCube lift = Trigger<MoveCube>(Place, new V3(4, 3, 4));
        lift.MovePos = Place + new V3(0, height, 0);
        BoxCollider floor = new Node("Floor", lift.Node) { Layer = (int)ELayer.Bound, LocalPosition = new V3(0, -0.21f, 0) }.Add<BoxCollider>();
        floor.Size = new V3(4, 0.4f, 4);
        return lift;
    }

    static T Trigger<T>(V3 at, V3 size) where T : Component, new()
    {
        var node = new Node(typeof(T).Name) { Layer = (int)ELayer.Trigger, Position = at };
        BoxCollider box = node.Add<BoxCollider>();
        box.Size = size;
        box.Center = new V3(0, size.Y / 2, 0);
        box.IsTrigger = true;
        return node.Add<T>();
    }
}
