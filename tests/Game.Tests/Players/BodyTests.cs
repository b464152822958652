namespace LastCamp.Game.Tests.Players;

public class BodyTests
{
    [Theory]
    [InlineData(0.5f, 0.5f)]
    [InlineData(5f, 0.999f)]
    public void An_arm_reaches_its_goal_or_is_nearly_straight(float distance, float reached)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        var upper = new Node("upper");
        var lower = new Node("lower", upper) { LocalPosition = new V3(0.5f, 0, 0) };
        var hand = new Node("hand", lower) { LocalPosition = new V3(0.4f, 0.3f, 0) };
        var solver = new IKSolver(upper, upper, lower, hand);
        V3 way = SimMath.Normalize(new V3(1, 2, 3));
        solver.SetIKPosition(way * distance);
        Assert.Equal(new V3(0.9f, 0.3f, 0), hand.Position);
        solver.SetIKWeight(1);
        solver.SetIKPosition(way * distance);
        Assert.Equal(0, SimMath.Distance(way * reached, hand.Position), 0.001f);
    }

    [Theory]
    [InlineData("C1_hair_2", "hair")]
    [InlineData("C1_hair_2_original", "hair")]
    [InlineData("C1_hair", "")]
    [InlineData("", "")]
    public void The_name_of_a_part_tells_its_kind(string name, string kind) => Assert.Equal(kind, AvatarSystem.getPartStr(name));

    [Fact]
    public void A_player_is_dressed_and_gets_its_own_body_back()
    {
        using var arena = new Arena(windowed: true);
        arena.Settings.preLoadCharBoneList = ["C1"];
        arena.LoadData();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100)), other = arena.Join(new V3(110, 0, 100), camp: 2);
        Dress(player);
        Dress(other);
        Node body = player.avatar.mainObj!;
        Assert.Same(body, player.ViewGameObj);
        Assert.Equal(6, body.Child("AvatarRoot")!.Children.Count(static part => part.Name.StartsWith("C1_")));
        Assert.All(player.avatar.GetRendererByAvatarPartId(1)!, r => Assert.DoesNotContain(null, r.Bones));

        player.avatar.HidePartById(4);
        player.avatar.RemovePart("C1_headdress_1");
        arena.Run(5);
        Assert.Equal((false, false), (player.avatar.GetGameObjByAvatarPartId(4)!.Active, (bool)player.avatar.GetGameObjByAvatarPartId(10)!));
        player.avatar.ChangePart("C1_headdress_1");
        arena.Run(30);
        Assert.True(player.avatar.GetGameObjByAvatarPartId(10)!);

        // The last body to rest would be the first to be handed out.
        player.HideGameObj();
        other.HideGameObj();
        Dress(player);
        Assert.Same(body, player.ViewGameObj);

        void Dress(Player who)
        {
            who.initAvatarById(101010001, null);
            for (int i = 0; i < 200 && !who.avatar.inited; i++)
                arena.Run(1);
            Assert.True(who.avatar.inited, string.Join('\n', arena.Problems));
        }
    }

    /// <summary>Until the round ends the fallen watches a mate, who wears the detailed models as long as he is watched.</summary>
    [Fact]
    public void Whoever_fell_begins_the_next_round_in_his_clothes()
    {
        const int Ember = 101040001, Flint = 101050001, Own = 100, Mate = 101;
        using var arena = new Arena(windowed: true);
        arena.Settings.preLoadCharBoneList = ["C1"];
        arena.LoadData();
        using Peer.Scope _ = arena.Enter();
        Player own = Come(Own, Ember), mate = Come(Mate, Flint);
        Assert.True(SpinWait.SpinUntil(() => { arena.Run(); return own.avatar.inited && mate.avatar.inited; }, TimeSpan.FromMinutes(2)));

        own.recycleSelfImm();
        mate.avatar.UseOriginal ^= true;
        mate.recycleSelfImm();
        Assert.False(mate.avatar.inited);
        Assert.Equal((false, false), (Come(Own, Ember).avatar.IsDressing, Come(Mate, Flint).avatar.IsDressing));

        Player Come(int id, int outfit)
        {
            Player player = arena.Join(new V3(id, 0, 100), id: id);
            player.initAvatarById(outfit, null);
            return player;
        }
    }
}
