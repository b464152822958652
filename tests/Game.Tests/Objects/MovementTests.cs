namespace LastCamp.Game.Tests.Objects;

public class MovementTests
{
    const float Step = 0.06666f;

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(8)]
    public void A_step_ends_at_the_same_place_however_many_pictures_show_it(int pictures)
    {
        using var arena = new Arena(pictures: pictures);
        using Peer.Scope _ = arena.Enter();
        ObjBase thing = Thing();
        MovePart move = thing.GetMovePart();
        move.speed = 3.7f;
        move.StartMove(new V3(0.3f, 0, 0.7f), false);
        V3 way = SimMath.Normalize(new V3(0.3f, 0, 0.7f)) * 3.7f * GameSettingsStep(arena), expected = thing.trans.Position;
        for (int i = 0; i < 20; i++)
        {
            arena.RunWhole();
            expected += way;
            Assert.Equal(expected, thing.trans.Position);
        }
    }

    [Fact]
    public void A_jump_rises_falls_and_lands_and_the_run_goes_on()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        List<string> story = Listen(player);
        MovePart move = player.GetMovePart();
        move.speed = 4;
        move.StartMove(new V3(0, 0, 1), false);
        move.upPow = 8;
        move.acceleratedupPow = -0.7f;
        move.Jump();
        float top = 0;
        for (int i = 0; i < 30; i++)
        {
            arena.Run();
            top = Math.Max(top, player.trans.Position.Y);
        }
        Assert.Equal([CharEvent.Jump_Fall, CharEvent.Jump_To_Ground], story);
        Assert.InRange(top, 0.5f, 3);
        Assert.InRange(player.trans.Position.Y, -0.02f, 0.05f);
        Assert.True(move.isMoving && !move.jumping && player.trans.Position.Z > 105);
    }

    [Fact]
    public void Whoever_loses_the_ground_falls()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(3);
        List<string> story = Listen(player);
        player.trans.Position += new V3(0, 4, 0);
        arena.Run(40);
        Assert.Equal([CharEvent.Begin_Fall, CharEvent.Jump_To_Ground], story);
        Assert.InRange(player.trans.Position.Y, -0.02f, 0.05f);
    }

    [Fact]
    public void A_path_tells_of_each_point_and_of_its_end()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        ObjBase thing = Thing();
        List<string> story = Listen(thing);
        MovePart move = thing.GetMovePart();
        move.speed = 5;
        move.StartMoveToByList([new V3(2, 0, 0), new V3(2, 0, 3), new V3(-1, 0, 3)]);
        arena.Run(60);
        Assert.Equal([CharEvent.Move_Step_End, CharEvent.Move_Step_End, CharEvent.Move_End], story);
        Assert.InRange(SimMath.Distance(new V3(-1, 0, 3), thing.trans.Position), 0, 0.32f);
        Assert.False(move.isMoving);
    }

    [Theory]
    [InlineData(1, 0, 1.2f)] // a quarter turn takes more than one step
    [InlineData(0, -1, 0)] // right behind has a side to go round, too
    public void A_finite_rate_turns_over_several_steps(float x, float z, float first)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        ObjBase thing = Thing();
        MovePart move = thing.GetMovePart();
        move.rotateSpeed = 18;
        move.speed = 1;
        var goal = new V3(x, 0, z);
        move.StartMove(goal, false);
        arena.Run();
        V3 after = thing.trans.Forward;
        Assert.InRange(SimMath.Angle(after, goal), 1, 179.9f);
        if (first > 0)
            Assert.Equal(SimMath.Atan2(first * Step * 15, 1) * SimMath.Degrees, SimMath.Angle(after, new V3(0, 0, 1)), 0.1f);
        arena.Run(30);
        Assert.InRange(SimMath.Angle(thing.trans.Forward, goal), 0, 1.5f);
    }

    [Fact]
    public void A_braking_move_ends_when_its_speed_is_gone()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        ObjBase thing = Thing();
        MovePart move = thing.GetMovePart();
        (move.speed, move.AcceleratedSpeed, move.ZeroSpeedStop) = (5, -10, true);
        move.StartMove(new V3(0, 0, 1), false);
        arena.Run(7);
        Assert.True(move.isMoving);
        arena.Run(1);
        Assert.False(move.isMoving);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_correction_moves_a_character_by_exactly_what_it_says(int pictures)
    {
        using var arena = new Arena(pictures: pictures);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        for (int i = 0; i < 10; i++)
            arena.RunWhole();
        V3 before = player.trans.Position;
        player.SyncMoveDic(new V3(1, 0, -0.5f), false);
        arena.Run(6);
        V3 off = player.trans.Position - before - new V3(1, 0, -0.5f);
        Assert.InRange(SimMath.Length(off), 0, 0.0001f);
    }

    [Fact]
    public void Other_peoples_characters_stop_at_walls_and_start_again_the_same_way()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        new Node("wall") { Layer = (int)ELayer.Bound, Position = new V3(100, 1, 103) }.Add<BoxCollider>().Size = new V3(10, 4, 1);
        Player player = arena.Join(new V3(100, 0, 100));
        MovePart move = player.GetMovePart();
        move.speed = 4;
        move.StartMove(new V3(0, 0, 1), false);
        arena.Run(4);
        V3 half = player.trans.Position;
        move.StopMove(false, true, false);
        arena.Run(2);
        move.speed = 4;
        move.StartMove(new V3(0, 0, 1), false);
        arena.Run(2);
        Assert.True(player.trans.Position.Z > half.Z + 0.3f);
        arena.Run(30);
        Assert.InRange(player.trans.Position.Z, 102, 102.5f - player.charData.Radius + 0.02f);
    }

    [Fact]
    public void A_copied_movement_goes_on_the_same_way()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        ObjBase one = Thing(), other = Thing();
        MovePart move = one.GetMovePart();
        move.speed = 5;
        move.AcceleratedSpeed = 1;
        move.StartMoveToByList([new V3(2, 0, 0), new V3(2, 0, 9)]);
        arena.Run(10);

        var copy = new RePlayMovePartData();
        copy.initData(move);
        other.trans.Position = one.trans.Position;
        other.trans.Forward = one.trans.Forward;
        copy.SetData(other.GetMovePart());
        for (int i = 0; i < 30; i++)
        {
            arena.Run();
            Assert.Equal(one.trans.Position, other.trans.Position);
        }
        Assert.False(other.GetMovePart().isMoving);
    }

    static ObjBase Thing() => ObjManager.Instance.CreatObjBase("Thing", null, 0, GameEnum.ObjType.Obj, true, false);

    static float GameSettingsStep(Arena arena) => arena.Settings.fixDeltaTime;

    static List<string> Listen(ObjBase thing)
    {
        List<string> story = [];
        foreach (string name in (string[])[CharEvent.Move_End, CharEvent.Jump_Rise, CharEvent.Jump_Fall, CharEvent.Jump_To_Ground, CharEvent.Begin_Fall])
            thing.GetEvent().addListener(name, () => story.Add(name));
        thing.GetEvent().addListener<bool>(CharEvent.Move_Step_End, _ => story.Add(CharEvent.Move_Step_End));
        return story;
    }
}
