/*
 * Tests the animation code by running frames of chosen length and comparing times, weights, events
 * and node places with values worked out by hand. The tests of the layered animator share Data,
 * which describes two layers, and Make, which builds a node from it that also writes down the
 * events. The others build their own clip, curve or path. Peers with a window pose nodes and tell
 * events, while one without only keeps states and parameters. Nodes are made and run while a peer
 * is entered.
 */
namespace LastCamp.Engine.Tests;

public class AnimatorTests
{
    /// <summary>
    /// Hears clip events: an event names the method to call and brings its argument, so new(0.25f,
    /// "Footstep", 0) ends up here as "step 0".
    /// </summary>
    sealed class Steps : Component
    {
        public List<string> Heard = [];

        public void Footstep(int side) => Heard.Add($"step {side}");
    }

    static AnimatorData Data(Clip run, Clip reload) => new()
    {
        Parameters = { ["BaseSpeed"] = 2 },
        Layers =
        [
            new AnimatorLayer { Name = "Base", Speed = "BaseSpeed", States = [new() { Name = "Idle" }, new() { Name = "Run", Clip = run }] },
            new AnimatorLayer { Name = "Upper", States = [new() { Name = "None" }, new() { Name = "Display", Slot = "Win", Clip = reload }] },
        ],
    };

    /// <summary>
    /// The node stays inactive until the animator has its data and the listener is in place, so
    /// activation finds both complete.
    /// </summary>
    static (Node, Animator, Steps) Make(AnimatorData data)
    {
        var node = new Node("view") { Active = false };
        Animator a = node.Add<Animator>();
        a.Data = data;
        a.OnSettingsChanged();
        Steps steps = node.Add<Steps>();
        node.Active = true;
        return (node, a, steps);
    }

    /// <summary>
    /// Builds a new clip at each use, so Data(Run, Run) gives the two layers separate clips.
    /// </summary>
    static Clip Run => new() { Length = 1, Loop = true, Events = [new(0.25f, "Footstep", 0), new(0.75f, "Footstep", 1)] };

    [Fact]
    public void Layers_fade_between_states_and_tell_the_events_of_their_clips()
    {
        using var test = new TestPeer(windowed: true);
        using (test.Peer.Enter())
        {
            (_, Animator a, Steps steps) = Make(Data(Run, new Clip { Length = 0.5f, Events = [new(0.5f, "Footstep", 9)] }));
            // A layer number out of range, here 7, must give false and not throw.
            Assert.True(a.Layers == 2 && a.Has(0, Animator.Id("Run")) && !a.Has(1, Animator.Id("Run")) && !a.Has(7, 0));
            Assert.True(a.IsIn(0, Animator.Id("Idle")));
            // One frame has to pass first: before anything was shown a fade would be complete at
            // once, and the 0.4 below could not be seen.
            test.Run(1, 0.1);
            // A state that the layer lacks must neither throw nor spoil the fade that follows.
            a.Fade(0, Animator.Id("Unknown"), 0, 0);
            a.Fade(0, Animator.Id("Run"), part: 0.5f, start: 0.5f);
            Assert.True(a.IsIn(0, Animator.Id("Run")));

            // The layer runs at double speed, so a frame is a fifth of the clip.
            test.Run(1, 0.1);
            // Time is 0.5 + 0.1 * 2 = 0.7. The fade takes half the clip, so 0.2 of the clip makes
            // it 0.2 / 0.5 = 0.4.
            Assert.Equal((0.7f, 0.4f), (a.States[0].Time, a.States[0].Fade));
            Assert.Empty(steps.Heard);
            test.Run(4, 0.1);
            // Four more frames lead from 0.7 to 1.5: past 0.75, then over the loop's end and past
            // 0.25 of the next round. Hence step 1 comes before step 0.
            Assert.Equal(["step 1", "step 0"], steps.Heard);
            Assert.Equal(1, a.States[0].Fade);

            steps.Heard.Clear();
            // Speed 0 halts the base layer, so its steps do not mix with those of the upper layer.
            a.Set(Animator.Id("BaseSpeed"), 0);
            a.Fade(1, Animator.Id("Display"), 0, 0);
            test.Run(10, 0.1);
            // Ten frames last twice as long as the clip, but without Loop its event is told once.
            Assert.Equal(["step 9"], steps.Heard);
            // Display names the slot "Win", so the new clip takes the place of the state's own. In
            // 0.3 seconds it passes the event at 0.25 but not the one at 0.75.
            a.SetClip("Win", Run);
            a.Fade(1, Animator.Id("Display"), 0, 0);
            test.Run(3, 0.1);
            Assert.Equal(["step 9", "step 0"], steps.Heard);
        }
    }

    [Fact]
    public void Who_appears_anew_does_not_fade_from_what_he_did_before()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        Animator a = Make(Data(Run, Run)).Item2;
        // The second round matters most: by then a frame of Run has been shown, and Forget must
        // bring back Idle and drop what could be faded from.
        for (int life = 0; life < 2; life++)
        {
            a.Forget();
            Assert.True(a.IsIn(0, Animator.Id("Idle")));
            a.Fade(0, Animator.Id("Run"), part: 0.5f, start: 0);
            // Half a clip of fade was asked for, yet it is complete at once.
            Assert.Equal(1, a.States[0].Fade);
            test.Run(1, 0.1);
        }
    }

    [Fact]
    public void A_headless_animator_keeps_states_and_parameters_and_poses_nothing()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            (_, Animator a, Steps steps) = Make(Data(Run, Run));
            a.Fade(0, Animator.Id("Run"), 0.1f, 0);
            // Parameters are kept by number, so 5 and 6 work without a name or an entry in the
            // data.
            a.Set(5, 1.5f);
            a.Set(6, 1, damp: 0.1f, dt: 0.1f);
            test.Run(20);
            Assert.True(a.IsIn(0, Animator.Id("Run")));
            Assert.Equal((1.5f, 2f), (a.Get(5), a.Get(Animator.Id("BaseSpeed"))));
            // One damped step goes only part of the way from 0 to 1; the wide range leaves the
            // exact curve open.
            Assert.InRange(a.Get(6), 0.3f, 0.95f);
            Assert.Empty(steps.Heard);
        }
    }

    [Fact]
    public void Clips_pose_nodes_blend_and_end()
    {
        using var test = new TestPeer(windowed: true);
        using (test.Peer.Enter())
        {
            // Puts 31 places over one second, from 0 to the given X, so that X at any time is
            // simply to * time.
            Clip Move(float to) => new()
            {
                Length = 1,
                Tracks = [new ClipTrack { Node = "lid", Places = Enumerable.Range(0, 31).Select(i => new V3(to * i / 30, 0, 0)).ToArray() }],
            };
            var node = new Node("box");
            var lid = new Node("lid", node);
            ClipPlayer player = node.Add<ClipPlayer>();
            // This clip goes through Write and Read first, so the stored form is tested along with
            // the playing.
            player.Add("open", Clip.Read(Move(10).Write(), "test")!);
            player.Add("other", Move(-10));
            player.Fade("none", 0);
            Assert.False(player.Playing);

            player.Fade("open", 0);
            test.Run(1, 0.55);
            // 0.55 seconds fall between two of the keys, so the place must be interpolated.
            Assert.Equal(5.5f, lid.LocalPosition.X, 3);
            player.Fade("other", 0.5f);
            test.Run(1, 0.25);
            Assert.Equal((0.5f, 0.5f), (player.Of("open")!.Weight, player.Of("other")!.Weight));
            // Halfway through the fade "open" stands at 0.8 seconds, X 8, and "other" at 0.25, X
            // -2.5. Equal weights give 2.75.
            Assert.Equal((8f - 2.5f) / 2, lid.LocalPosition.X, 3);
            test.Run(2, 0.5);
            Assert.Equal(-10, lid.LocalPosition.X, 3);
            Assert.False(player.Playing);

            // Fade must not rewind: it starts from the time set here, and Sample poses at once
            // without a frame, giving 10 * 0.2 = 2.
            player.Of("open")!.Time = 0.2f;
            player.Fade("open", 0);
            player.Sample();
            Assert.Equal(2, lid.LocalPosition.X, 3);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(7)]
    [InlineData(40)]
    [InlineData(-4)]
    public void A_damaged_clip_is_refused(int length)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            byte[] whole = new Clip { Tracks = [new ClipTrack { Node = "a", Places = new V3[9] }] }.Write();
            // A negative length cuts that many bytes off the end; otherwise it is the number of
            // bytes kept. The whole clip must be longer than 40 bytes for the last positive case
            // to damage it.
            Assert.Null(Clip.Read(length < 0 ? whole[..^-length] : whole[..length], "x.clip"));
            Assert.StartsWith("x.clip(1): ", Assert.Single(test.Problems));
        }
    }

    [Fact]
    public void Curves_run_through_their_keys_and_stay_at_their_ends()
    {
        var curve = new Curve(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0), new CurveKey(3, 5));
        // Outside the keys the end values 0 and 5 hold. Slopes of 1 on both sides make the first
        // stretch straight; slopes of 0 on both sides put the middle of the second at (1 + 5) / 2
        // = 3.
        Assert.Equal([0f, 0f, 0.5f, 1f, 3f, 5f, 5f], new[] { -1, 0, 0.5f, 1, 2, 3, 9 }.Select(t => MathF.Round(curve.At(t), 5)));
        Assert.Equal(0, new Curve().At(1));
    }

    [Fact]
    public void A_path_is_walked_at_an_even_speed_and_tells_its_end()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("camera");
            PathMover mover = node.Add<PathMover>();
            // The empty point is passed over. The stretches are 1 and 3 long, so four seconds make
            // one unit a second.
            mover.Points = [new Node("a"), null, new Node("b") { Position = new V3(1, 0, 0) }, new Node("c") { Position = new V3(1, 0, 3), Euler = new V3(0, 90, 0) }];
            mover.Seconds = 4;
            int ended = 0;
            mover.Ended += () => ended++;
            mover.Play();
            test.Run(1, 2.5);
            // After 2.5 seconds the first stretch is done and 1.5 of the second's 3 units, which
            // is also half of its turn to 90 degrees.
            Assert.Equal((new V3(1, 0, 1.5f), 45f), (node.Position, MathF.Round(node.Euler.Y, 2)));
            test.Run(4, 1);
            // The frames run well past the end, but Ended is told only once.
            Assert.Equal((new V3(1, 0, 3), 1, false), (node.Position, ended, mover.Playing));
        }
    }
}
