/*
 * Tests how the layers of an animator combine into the pose of a small body of hips, chest and
 * arm. Make builds the body and its animator, Turned gives clips that hold one bone at a fixed
 * yaw, and Yaw reads the outcome back in degrees. As the clips do not move, a changing angle comes
 * from fading, layering or choosing among clips. A peer with a window is needed, and a frame must
 * run before a pose is read.
 */
namespace LastCamp.Engine.Tests;

public class BodyPoseTests
{
    /// <summary>
    /// Two equal keys keep the bone at the same yaw throughout, so the expected angles do not
    /// depend on the time within the clip.
    /// </summary>
    static Clip Turned(string bone, float yaw, bool loop = true, V3 pace = default) => new()
    {
        Length = 1, Loop = loop, Pace = pace,
        Tracks = [new ClipTrack { Node = bone, Turns = [SimMath.Euler(0, yaw, 0), SimMath.Euler(0, yaw, 0)] }],
    };

    /// <summary>
    /// Arm hangs on Chest and Chest on Hips, so a turn of the hips carries the others along. The
    /// bones exist and the data is set before the body becomes active.
    /// </summary>
    static (Node Body, Animator Animator) Make(params AnimatorLayer[] layers)
    {
        var body = new Node("body") { Active = false };
        var chest = new Node("Chest", new Node("Hips", body));
        _ = new Node("Arm", chest);
        Animator animator = body.Add<Animator>();
        // Kind names the parameter whose value is compared with the For list of a blend clip.
        animator.Data = new AnimatorData { Bones = ["Hips", "Chest", "Arm"], Kind = "Held", Layers = layers };
        animator.OnSettingsChanged();
        body.Active = true;
        return (body, animator);
    }

    /// <summary>
    /// Reads the yaw with the parents' turns included, and brings it into the range around 0, so
    /// that 320 comes out as -40.
    /// </summary>
    static float Yaw(Node body, string bone) => SimMath.DeltaAngle(0, body.Descendant(bone)!.Euler.Y);

    [Fact]
    public void An_upper_layer_keeps_its_direction_over_turning_hips_and_lets_go_at_its_end()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        // In the clip's own pose the hips face 0 and the chest 20, which is the direction the
        // steady layer has to keep.
        var aim = new Clip { Length = 1, Tracks = [new ClipTrack { Node = "Hips", Turns = [Q.Identity] }, new ClipTrack { Node = "Chest", Turns = [SimMath.Euler(0, 20, 0)] }] };
        (Node body, Animator animator) = Make(
            new AnimatorLayer { States = [new() { Name = "Run", Clip = Turned("Hips", 50) }] },
            new AnimatorLayer { Bones = ["Chest"], Steady = "Chest", States = [new() { Name = "None" }, new() { Name = "Aim", Clip = aim, Release = 0.5f }] });
        test.Run(2, 0.1);
        Assert.Equal(50, Yaw(body, "Chest"), 0.1f);
        animator.Fade(1, Animator.Id("Aim"), 0, 0);
        test.Run(2, 0.1);
        // The layer covers the bones from Chest on, so the hips stay at 50. Simply laid over them
        // the chest would face 70; steadied it faces 20, and the arm goes with it.
        Assert.Equal((50f, 20f, 20f), (MathF.Round(Yaw(body, "Hips")), MathF.Round(Yaw(body, "Chest")), MathF.Round(Yaw(body, "Arm"))));
        test.Run(20, 0.1);
        // The clip lasts one second and does not loop; after two more seconds the chest follows
        // the hips again.
        Assert.Equal(50, Yaw(body, "Chest"), 0.1f);
    }

    [Fact]
    public void Neither_a_state_asked_for_at_once_nor_a_fade_that_is_broken_off_makes_the_body_jump()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        (Node body, Animator animator) = Make(new AnimatorLayer
        {
            ShortestFade = 0.2f,
            States = [new() { Name = "None" }, new() { Name = "Left", Clip = Turned("Hips", -40) }, new() { Name = "Right", Clip = Turned("Hips", 40) }],
        });
        test.Run(1, 0.01); // what nobody has seen yet needs no fade
        float before = 0;
        // A fade takes 20 frames of 0.01 seconds here, so every entry below that is broken off by
        // the next one.
        foreach ((string state, int frames) in new[] { ("Left", 15), ("Right", 3), ("None", 2), ("Left", 2), ("Right", 2), ("Left", 25), ("None", 25) })
        {
            // No fade is asked for, so ShortestFade alone prevents the jump.
            animator.Fade(0, Animator.Id(state), 0, 0);
            // The last yaw is carried over from one state to the next, so the first frame of a new
            // fade is checked against the end of the old one.
            for (int i = 0; i < frames; i++, before = Yaw(body, "Hips"))
            {
                test.Run(1, 0.01);
                // The widest way, from -40 to 40, makes 4 degrees a frame when spread evenly over
                // 20 frames; a jump would exceed the 10 allowed.
                Assert.Equal(before, Yaw(body, "Hips"), 10f);
            }
            // Only the entries of 25 frames have time to arrive, at -40 for Left and at 0 for
            // None.
            Assert.True(frames < 20 || MathF.Abs(before - (state == "Left" ? -40 : 0)) < 0.1f);
        }
    }

    [Fact]
    public void What_is_added_comes_on_top_and_shots_add_up()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        (Node body, Animator animator) = Make(
            new AnimatorLayer { States = [new() { Name = "Stand", Clip = Turned("Chest", 30) }] },
            new AnimatorLayer { Additive = true, States = [new() { Name = "None" }, new() { Name = "Kick", Clip = Turned("Chest", 10, loop: false) }] });
        animator.Fade(1, Animator.Id("Kick"), 0, 0);
        test.Run(1, 0.1);
        // The kick's 10 degrees are added to the 30 below, though its clip never moves away from
        // its first key.
        Assert.Equal(40, Yaw(body, "Chest"), 0.5f);
        animator.Fade(1, Animator.Id("Kick"), 0, 0);
        test.Run(1, 0.1);
        // The first kick is still within its one second, so the second adds to it: 30 + 10 + 10.
        Assert.Equal(50, Yaw(body, "Chest"), 1f);
    }

    [Fact]
    public void Direction_and_what_is_held_choose_among_clips_and_a_new_gait_keeps_step()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        V3 pace = new(0, 0, 2);
        // Four clips serve kind 1, each at a point of the plane that X and Y span; the last serves
        // kind 7 in any direction.
        AnimatorState State(string name) => new()
        {
            Name = name, By = ["X", "Y"],
            Blend =
            [
                new() { At = [0, 1], For = [1], Clip = Turned("Hips", 10, pace: pace) }, new() { At = [1, 0], For = [1], Clip = Turned("Hips", 30, pace: pace) },
                new() { At = [0, -1], For = [1], Clip = Turned("Hips", 50, pace: pace) }, new() { At = [-1, 0], For = [1], Clip = Turned("Hips", 70, pace: pace) },
                new() { For = [7], Clip = Turned("Hips", -40, pace: pace) },
            ],
        };
        (Node body, Animator animator) = Make(new AnimatorLayer { States = [State("Walk"), State("Run")] });
        animator.Set(Animator.Id("Held"), 1);
        animator.Set(Animator.Id("X"), 1);
        animator.Set(Animator.Id("Y"), 1);
        test.Run(3, 0.1);
        // The point (1, 1) lies evenly between the clips at (0, 1) and (1, 0), so their 10 and 30
        // degrees give 20.
        Assert.Equal(20, Yaw(body, "Hips"), 0.5f);
        animator.Set(Animator.Id("Held"), 7);
        test.Run(20, 0.1);
        Assert.Equal(-40, Yaw(body, "Hips"), 0.5f);
        float step = animator.States[0].Time;
        animator.Fade(0, Animator.Id("Run"), 0.2f, 0);
        // The fade asks for a start at 0, but between these two paced states the time carries on.
        // After 2.3 seconds of a one-second loop it would show a restart.
        Assert.Equal(step, animator.States[0].Time);
    }
}
