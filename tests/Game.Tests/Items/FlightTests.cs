/*
 * Checks how MotionPart moves a thrown thing, on a smoke missile that needs no grenade and no
 * command. Throw sets speed, owner and callbacks and starts the flight; the tests then run frames
 * and compare the position or count the callbacks.
 */
using LastCamp.Game.Tests.Moves;

namespace LastCamp.Game.Tests.Items;

public class FlightTests
{
    /// <summary>
    /// Step is the time of one frame, about 1/15 s. A thing at rest has its centre one Radius above
    /// the ground.
    /// </summary>
    const float Radius = 0.05f, Step = 0.06666f;

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_thrown_thing_follows_the_parabola_that_the_preview_draws(int pictures)
    {
        using Arena arena = Finds.Island(pictures);
        using Peer.Scope _ = arena.Enter();
        V3 from = new(100, 1.5f, 100), velocity = new(3, 8, 12);
        MissileSmoke thing = Throw(from, velocity, bounces: 0);
        for (int frame = 1; frame <= 20; frame++)
        {
            arena.RunWhole();
            float t = frame * Step;
            // 4.9 is half of 9.8. At frame 20 t is 1.33 and the thing is near (104, 3.46, 116),
            // still in the air, so no touch disturbs the curve.
            V3 expected = from + velocity * t - new V3(0, 4.9f * t * t, 0);
            Assert.True(SimMath.Distance(expected, thing.nodeTrans.Position) < 0.002f, $"{frame}: {thing.nodeTrans.Position} for {expected}");
        }
    }

    /// <summary>Bounces are counted; flat ground ends a flight that asks for it, and walls never do.</summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(2, false, 2)]
    [InlineData(2, true, 0)]
    public void A_flight_ends_when_its_bounces_are_used_up(int bounces, bool ground, int touches)
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        int touched = 0, ended = 0;
        MissileSmoke thing = Throw(new V3(100, 1, 100), new V3(0, 0, 6), bounces, ground, () => touched++, () => ended++);
        arena.Run(60);
        // The contact that ends the flight calls onComplete and not onGrounded: two bounces give
        // (2, 1), none gives (0, 1).
        Assert.Equal((touches, 1), (touched, ended));
        Assert.Equal(Radius, thing.nodeTrans.Position.Y, 0.005f);
    }

    [Fact]
    public void A_wall_throws_it_back_with_less_speed()
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        Acting.Block(new V3(100, 5, 110.5f), new V3(20, 10, 1));
        // The near face of the wall is at Z 110. At 2 a frame the thing meets it in the fifth
        // frame, so after six it is on its way back.
        MissileSmoke thing = Throw(new V3(100, 5, 100), new V3(0, 0, 30), bounces: 2);
        arena.Run(6);
        float there = thing.nodeTrans.Position.Z;
        arena.Run();
        Assert.Equal(there - 15 * Step, thing.nodeTrans.Position.Z, 0.1f);
    }

    [Fact]
    public void It_starts_inside_its_thrower_and_ends_at_once_inside_a_wall()
    {
        using Arena arena = Finds.Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(3);
        int ended = 0;
        MissileSmoke thing = Throw(new V3(100, 1.2f, 100), new V3(0, 2, 10), bounces: 1, owner: player, ends: () => ended++);
        arena.Run(3);
        Assert.Equal((0, true), (ended, thing.nodeTrans.Position.Z > 101));
        Acting.Block(new V3(50, 1, 50), new V3(2, 2, 2));
        Throw(new V3(50, 1, 50), new V3(0, 2, 10), bounces: 1, ends: () => ended++);
        arena.Run();
        // Both throws share the counter. The first still has its bounce and is in the air, so the
        // 1 comes from the second.
        Assert.Equal(1, ended);
    }

    static MissileSmoke Throw(V3 from, V3 velocity, int bounces, bool ground = false, Action? touches = null, Action? ends = null, Player? owner = null)
    {
        var thing = (MissileSmoke)ObjManager.Instance.CreatObjBase("thing", null, 0, GameEnum.ObjType.MissileSmoke, true, false);
        MotionPart motion = thing.GetMotionPart();
        motion.Init(owner);
        motion.velocity = velocity;
        motion.needGrounded = ground;
        motion.onGrounded = touches;
        motion.onComplete = ends;
        // Started last, when velocity and callbacks are in place. 0.5 is the share of speed that a
        // bounce leaves: 30 becomes 15.
        motion.StartMotion(from, bounces, 0.5f, Radius, 1);
        return thing;
    }
}
