/*
 * Tests how a CharacterController moves among colliders: slopes, steps, walls, ceilings,
 * platforms, tunnels and getting out of solid matter. A test builds its scene, lets Stand place a
 * character on it, moves it by Walk or by Move directly, and compares the place and flags with
 * values worked out from the scene. Walk checks with IsFree after each move that the body overlaps
 * nothing. The expected places include a gap of 0.01 that the controller keeps from walls and
 * ceilings, so a body of radius 0.35 stops 0.36 before a wall.
 */
namespace LastCamp.Engine.Tests;

public class ControllerTests
{
    const float Height = 1.8f;

    static V3 Up => new(0, 1, 0);

    /// <summary>
    /// Gives a settled character: it starts 0.01 above the wanted place, so that it doesn't begin
    /// inside the floor, and the short move down brings it to rest and sets Grounded. With the
    /// center at half the height, the node's position is the sole.
    /// </summary>
    static CharacterController Stand(V3 sole)
    {
        var node = new Node("Walker") { Position = sole + Up * 0.01f, Layer = 11 };
        CharacterController c = node.Add<CharacterController>();
        c.Height = Height;
        c.Center = new V3(0, Height / 2, 0);
        c.SlopeLimit = 60;
        c.Move(new V3(0, -0.1f, 0));
        return c;
    }

    /// <summary>
    /// Gives the flags of all moves together, so a single touch of a wall on the way remains
    /// visible at the end.
    /// </summary>
    static MoveFlags Walk(CharacterController c, V3 step, int times)
    {
        MoveFlags all = MoveFlags.None;
        for (int i = 0; i < times; i++)
        {
            all |= c.Move(step);
            Assert.True(IsFree(c), $"stuck in something at {c.Node.Position}");
        }
        return all;
    }

    /// <summary>
    /// The capsule's end points lie one radius inside the body, so it reaches from the sole to 1.8
    /// above it. The sizes are fixed here: a character with another height, radius or center needs
    /// its own check.
    /// </summary>
    static bool IsFree(CharacterController c)
    {
        V3 p = c.Node.Position;
        return !Physics.Capsule(p + Up * 0.35f, p + Up * (Height - 0.35f), 0.35f, c.Blocks);
    }

    /// <summary>
    /// The box is 20 long and 1 thick. Its middle is moved 10 along the slope and 0.5 beneath it,
    /// which brings the lower end of the upper side to the origin.
    /// </summary>
    static void Ramp(float degrees)
    {
        // Its upper side starts on the ground at x = 0.
        V3 along = SimMath.Euler(0, 0, degrees) * new V3(1, 0, 0), up = SimMath.Euler(0, 0, degrees) * Up;
        Put.Box(along * 10 - up * 0.5f, new V3(20, 1, 10), new V3(0, 0, degrees));
    }

    [Theory]
    [InlineData(30, true)]
    [InlineData(50, true)]
    [InlineData(59.5f, true)]
    [InlineData(60.5f, false)]
    [InlineData(75, false)]
    public void Slopes_are_climbed_up_to_the_limit(float degrees, bool climbs)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            Ramp(degrees);
            // Both paces cover 6 in all, from x = -2 to 4, in 60 or 15 moves.
            foreach (float pace in (float[])[0.1f, 0.4f])
            {
                CharacterController c = Stand(new V3(-2, 0, 0));
                MoveFlags flags = Walk(c, new V3(pace, -0.1f, 0), (int)(6 / pace));
                Assert.Equal(climbs, c.Node.Position.Y > 1);
                // A slope that can be climbed must never count as a wall, not even for one move.
                Assert.Equal(!climbs, (flags & MoveFlags.Sides) != 0);
                Assert.True(c.Grounded);
                if (climbs)
                    Assert.Equal(4, c.Node.Position.X, 0.3f);
            }
        }
    }

    [Theory]
    [InlineData(0.2f, true)]
    [InlineData(0.44f, true)]
    [InlineData(0.5f, false)]
    [InlineData(0.6f, false)]
    public void Steps_are_climbed_at_any_pace_up_to_their_limit(float height, bool climbs)
    {
        // The step's face is at x = 0 and its top at the given height. Stand doesn't set a step
        // limit, so the cases rest on the controller's own, expected between 0.44 and 0.5.
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            Put.Box(new V3(5, height / 2, 0), new V3(10, height, 10));
            foreach (float pace in (float[])[0.02f, 0.1f, 0.4f])
            {
                CharacterController c = Stand(new V3(-1, 0, 0));
                Walk(c, new V3(pace, -0.1f, 0), (int)(3 / pace));
                Assert.Equal(climbs ? height : 0, c.Node.Position.Y, 0.03f);
            }
        }
    }

    [Fact]
    public void Stairs_lead_up_and_down()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            // Box i has its face at x = 0.3 * i and its top at 0.3 * (i + 1), so the stairs rise
            // as steeply as 45 degrees and end at 3.
            for (int i = 0; i < 10; i++)
                Put.Box(new V3(0.3f * i + 5, 0.15f * (i + 1), 0), new V3(10, 0.3f * (i + 1), 6));
            foreach (float pace in (float[])[0.1f, 0.4f])
            {
                CharacterController c = Stand(new V3(-1, 0, 0));
                Walk(c, new V3(pace, -0.1f, 0), (int)(6 / pace));
                Assert.Equal(3, c.Node.Position.Y, 0.03f);
                // On stairs of 45 degrees a pace of 0.4 needs 0.4 downwards per move to keep up
                // with the steps.
                Walk(c, new V3(-pace, -0.4f, 0), (int)(7 / pace));
                Assert.Equal(0, c.Node.Position.Y, 0.03f);
                Assert.True(c.Grounded);
            }
        }
    }

    [Fact]
    public void Walls_are_slid_along_and_corners_stop()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(90, 2, 90));
            Collider wall = Put.Box(new V3(5, 2, 0), new V3(2, 4, 40));
            CharacterController c = Stand(new V3(0, 0, -12));
            // Sixty moves of 0.2 lead from z = -12 to 0 only if sliding keeps the whole speed
            // along the wall. The face is at x = 4, so the body rests at 4 - 0.36 = 3.64.
            Assert.Equal(MoveFlags.Sides | MoveFlags.Below, Walk(c, new V3(0.3f, -0.1f, 0.2f), 60));
            Assert.Equal(new V2(3.64f, 0), new V2(MathF.Round(c.Node.Position.X, 2), MathF.Round(c.Node.Position.Z, 1)));

            // The second wall closes the way ahead, once at a right angle and once turned by 45
            // degrees.
            foreach ((float turn, float x) in ((float, float)[])[(0, 3.64f), (-45, 3.64f)])
            {
                Collider other = Put.Box(new V3(4, 2, 10), new V3(40, 4, 2), new V3(0, turn, 0));
                c = Stand(new V3(2.5f, 0, 0));
                Walk(c, new V3(0.3f, -0.1f, 0.25f), 100);
                V3 end = c.Node.Position;
                // After a hundred moves the character must have come to rest; twenty more show
                // that it neither creeps on nor trembles in the corner.
                Walk(c, new V3(0.3f, -0.1f, 0.25f), 20);
                Assert.Equal(0, SimMath.Distance(end, c.Node.Position), 0.02f);
                Assert.InRange(end.X, x - 1, x + 0.01f);
                other.Node.DestroyNow();
            }
            // The thick wall has its face at x = 4 and would stop the character before it came to
            // the thin one.
            wall.Node.DestroyNow();

            // However far it goes at once, it never jumps through.
            Put.Box(new V3(5, 2, 0), new V3(0.04f, 4, 40));
            c = Stand(default);
            Assert.Equal(MoveFlags.Sides | MoveFlags.Below, c.Move(new V3(10, -0.1f, 0)));
            // The near face is at 5 - 0.02 = 4.98, less 0.36.
            Assert.Equal(4.62f, c.Node.Position.X, 0.01f);
        }
    }

    [Fact]
    public void Low_ceilings_stop_jumps_and_steps()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            Put.Box(new V3(0, 2.5f, 0), new V3(10, 1, 10));
            CharacterController c = Stand(default);
            Assert.Equal(MoveFlags.Above, c.Move(Up));
            // The ceiling's underside is at 2, so a body 1.8 tall can rise by 0.2 less the gap of
            // 0.01.
            Assert.Equal(0.19f, c.Node.Position.Y, 0.01f);
            Assert.False(c.Grounded);
            Assert.Equal(MoveFlags.Below, c.Move(-Up));

            // A step of 0.3 could be climbed in the open, but the ceiling leaves only 1.7 above
            // it. The character stops before its face at x = 1, near 0.64.
            Put.Box(new V3(3, 0.15f, 0), new V3(4, 0.3f, 10));
            Walk(c, new V3(0.1f, -0.1f, 0), 40);
            Assert.InRange(c.Node.Position.X, 0.6f, 0.8f);
        }
    }

    [Theory]
    [InlineData(0.02f)]
    [InlineData(0.26f)]
    public void Whoever_leans_forward_stays_on_his_side_of_a_wall(float thickness)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            // Two sheets that face opposite ways are the wall's sides, with nothing solid between
            // them.
            Put.Triangles(Put.Sheet(4), new V3(0, 1, 0.5f), new V3(-90, 0, 0));
            Put.Triangles(Put.Sheet(4), new V3(0, 1, 0.5f + thickness), new V3(90, 0, 0));
            CharacterController c = Stand(default);
            c.Radius = 0.25f;
            c.Move(new V3(0, -0.1f, 0.4f));
            Assert.Equal(0.24f, c.Node.Position.Z, 0.01f);
            // Leaning puts the body's middle at z = 0.24 + 0.3 = 0.54, past the first sheet at
            // 0.5. In the thin wall that is beyond the second sheet as well, in the thick one
            // between both. The node must go back to -0.06, so that the middle is at 0.24 again.
            c.Center += new V3(0, 0, 0.3f);
            c.Move(new V3(0, -0.1f, 0.4f));
            Assert.Equal(-0.06f, c.Node.Position.Z, 0.01f);
        }
    }

    [Theory]
    [InlineData("behind a wall", 2, 0, 0, false)]
    [InlineData("under a beam", -2, 0, 0, true)]
    [InlineData("up a step", 0, 0.4f, 0, true)]
    [InlineData("half in the ground", 0, -0.5f, 0, false)]
    [InlineData("through a gate", 0, 0, -2, true)]
    [InlineData("between two bars", 0, 0, 2, false)]
    public void There_is_a_way_wherever_some_pose_gets_through(string where, float x, float y, float z, bool open)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            Put.Box(new V3(1, 1, 0), new V3(0.1f, 2, 10));
            // The beam's underside is at 1.5, lower than a standing body. The case under it is
            // expected to be open all the same, so HasWayTo must not insist on the full height.
            Put.Box(new V3(-2, 2, 0), new V3(1, 1, 10));
            // The posts' inner faces are exactly the gap apart: 0.8 lets a body 0.7 wide through,
            // 0.36 doesn't.
            foreach ((float ahead, float gap) in ((float, float)[])[(1, 0.36f), (-1, 0.8f)])
            {
                Put.Box(new V3((gap + 0.1f) / 2, 1, ahead), new V3(0.1f, 2, 0.1f));
                Put.Box(new V3((gap + 0.1f) / -2, 1, ahead), new V3(0.1f, 2, 0.1f));
            }
            Assert.True(open == Stand(default).HasWayTo(new V3(x, y + 0.01f, z)), where);
        }
    }

    [Fact]
    public void Triggers_water_and_other_characters_let_pass_and_a_zero_move_changes_nothing()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            Put.Box(new V3(2, 1, 0), new V3(1, 2, 4)).IsTrigger = true;
            Put.Triangles(Put.Sheet(4), new V3(4, 1, 0), layer: 4).TwoSided = true;
            // Moved off the walkers' usual layer, so that it must be let through for being a
            // character and not for its layer.
            Stand(new V3(5, 0, 0)).Node.Layer = Put.Solid;
            Put.Box(new V3(7, 1, 0), new V3(1, 2, 4), layer: 11);
            CharacterController c = Stand(default);
            for (int i = 0; i < 20; i++)
                c.Move(new V3(0.4f, -0.1f, 0));
            // Twenty moves of 0.4 make 8 exactly; anything that held the character up would show
            // here.
            Assert.Equal(8, c.Node.Position.X, 0.001f);

            Assert.True(c.Grounded);
            V3 at = c.Node.Position;
            Assert.Equal(MoveFlags.None, c.Move(default));
            // Grounded tells what the last real move found. Neither a zero move nor a changed
            // position measures it anew.
            c.Node.Position += Up * 5;
            Assert.True(c.Grounded);
            c.Node.Position = at;

            // Without collisions the move is applied in full, straight through the floor, and
            // reports no touch.
            c.Collides = false;
            Assert.Equal(MoveFlags.None, c.Move(new V3(0, -3, 0)));
            Assert.Equal(at - Up * 3, c.Node.Position);
        }
    }

    [Fact]
    public void A_platform_carries_what_stands_on_it_up_and_pushes_aside_what_stands_in_its_way()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            BoxCollider lift = Put.Box(new V3(0, 0.1f, 0), new V3(4, 0.2f, 4), still: false);
            CharacterController c = Stand(new V3(0, 0.2f, 0));
            // The lift rises 0.2 into the character before each move, and the character itself
            // only asks to go down. That it ends on the lift's top, 0.1 above the lift's middle,
            // is the work of Move getting it out.
            for (int i = 0; i < 40; i++)
            {
                lift.Node.Position += Up * 0.2f;
                c.Move(new V3(0, -0.05f, 0));
                Assert.Equal(lift.Node.Position.Y + 0.1f, c.Node.Position.Y, 0.03f);
            }
            BoxCollider ram = Put.Box(new V3(-3, 1, 10), new V3(2, 2, 2), still: false);
            c = Stand(new V3(0, 0, 10));
            for (int i = 0; i < 20; i++)
            {
                ram.Node.Position += new V3(0.2f, 0, 0);
                c.Move(new V3(0, -0.05f, 0));
            }
            // The ram's middle goes from -3 to 1, so its front ends at 2 and the body 0.36 before
            // it.
            Assert.Equal(2.36f, c.Node.Position.X, 0.05f);
            Assert.True(IsFree(c));
        }
    }

    [Fact]
    public void Who_may_climb_anything_is_not_thrown_up_a_wall_that_leans()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(-Up, new V3(60, 2, 60));
            Ramp(86);
            CharacterController c = Stand(new V3(-2, 0, 0));
            c.SlopeLimit = 90;
            float before = 0;
            // At 86 degrees a pace of 0.4 forwards would mean a rise of 5.7 if the slope were
            // followed in full. A single move may lift the character by 1 at most, yet it must
            // still get up the ramp.
            for (int i = 0; i < 20; i++)
            {
                Walk(c, new V3(0.4f, -0.1f, 0), 1);
                Assert.InRange(c.Node.Position.Y - before, -0.1f, 1);
                before = c.Node.Position.Y;
            }
            Assert.InRange(before, 3, 20);
        }
    }

    [Fact]
    public void A_tunnel_leads_through_a_hill()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            // Its mouths are holes in the steep sides, while the ground above goes on.
            Put.Ground(40, (x, _) => x is < 10 or > 30 ? 0 : 12, (x, _) => x is 9 or 30);
            // The floor's top is at 0.02 and it reaches from x = 9 to 31, so it also covers the
            // two columns of holes.
            Put.Box(new V3(20, -0.5f, 20), new V3(22, 1.04f, 6));
            Put.Box(new V3(20, 3.5f, 20), new V3(22, 1, 6));
            CharacterController c = Stand(new V3(5, 0, 20));
            for (int i = 0; i < 100; i++)
            {
                Walk(c, new V3(0.3f, -0.18f, 0), 1);
                // Under the hill the ground's surface is 12 above the character. It must not be
                // taken for buried and lifted there, nor fall through the holes at the mouths.
                Assert.InRange(c.Node.Position.Y, 0, 0.1f);
            }
            Assert.Equal(35, c.Node.Position.X, 0.1f);
        }
    }

    [Fact]
    public void Buried_characters_get_out()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(3);
            Terrain ground = Put.Ground(40, (x, z) => 3 * SimMath.Sin(x * 0.3f) * SimMath.Cos(z * 0.2f)).Terrain!;
            Put.Box(new V3(10, 2, 10), new V3(4, 3, 3), new V3(0, 30, 0));
            int free = 0;
            for (int i = 0; i < 300; i++)
            {
                bool inBox = i % 2 == 0;
                // Even tries start in or close around the turned box, odd ones 0.1 to 5 below the
                // ground's surface.
                V3 p = inBox
                    ? new V3(10 + Chance.Range(-1.5f, 1.5f), Chance.Range(0.5f, 2), 10 + Chance.Range(-1.5f, 1.5f))
                    : new V3(Chance.Range(15, 35), 0, Chance.Range(15, 35));
                if (!inBox)
                    p.Y = ground.HeightAt(p.X, p.Z) - Chance.Range(0.1f, 5);
                CharacterController c = Stand(p);
                for (int k = 0; k < 3; k++)
                    c.Move(new V3(0.01f, -0.01f, 0));
                p = c.Node.Position;
                // Being free isn't enough: a character still deep under the surface must not
                // count, whatever the capsule finds there.
                if (IsFree(c) && p.Y > ground.HeightAt(p.X, p.Z) - 0.1f)
                    free++;
                c.Node.DestroyNow();
            }
            Assert.InRange(free, 298, 300);
        }
    }
}
