/*
 * Checks the easing curves and the tweens and sequences that run on them. A tween reads its start
 * value through a getter, writes through a setter and moves on with each frame of the peer, so the
 * tests choose frame lengths that land on easy fractions. Callbacks and current values are
 * recorded after each step. Most tweens are set to Linear, which makes values follow directly from
 * the time passed.
 */
namespace LastCamp.Engine.Tests;

public class TweenTests
{
    [Fact]
    public void Every_ease_starts_at_the_start_and_ends_at_the_goal()
    {
        foreach (Ease ease in Enum.GetValues<Ease>())
        {
            // Zero is the exception: it stands at the goal from the beginning.
            Assert.Equal(ease == Ease.Zero ? 1 : 0, Eases.At(ease, 0), 3);
            Assert.Equal(1, Eases.At(ease, 1), 3);
            Assert.True(float.IsFinite(Eases.At(ease, 0.37f)));
        }
        // A reminder to look here when an ease is added or removed.
        Assert.Equal(38, Enum.GetValues<Ease>().Length);
        // By hand: 0.5 * 0.5 = 0.25, then 1 - 0.25 = 0.75, then 2 * 0.25 * 0.25 = 0.125. OutBack
        // passes the goal before it settles.
        Assert.Equal(0.25f, Eases.At(Ease.InQuad, 0.5f));
        Assert.Equal(0.75f, Eases.At(Ease.OutQuad, 0.5f));
        Assert.Equal(0.125f, Eases.At(Ease.InOutQuad, 0.25f));
        Assert.True(Eases.At(Ease.OutBack, 0.7f) > 1);
    }

    [Fact]
    public void A_tween_that_starts_anew_after_a_loop_tells_of_every_loop()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        int steps = 0;
        Tween t = Tween.To(static () => 0f, static _ => { }, 10f, 1);
        // -1 repeats without end.
        t.Loops = -1;
        t.OnStep = () =>
        {
            steps++;
            // Restarts from inside the callback for a finished loop. The reset must not swallow
            // the next loop's step, so three frames of one second give three steps.
            t.Restart();
        };
        test.Run(3, seconds: 1);
        Assert.Equal(3, steps);
    }

    /// <summary>
    /// Two loops of one second from 0 to 10, seen every half second. Incremental starts its second
    /// loop at 10 and so reaches 20.
    /// </summary>
    [Theory]
    [InlineData(LoopKind.Restart, "0 5 10 5 10")]
    [InlineData(LoopKind.BackAndForth, "0 5 10 5 0")]
    [InlineData(LoopKind.Incremental, "0 5 10 15 20")]
    public void Loops_repeat_return_or_go_on(LoopKind kind, string expected)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            float x = 0;
            var events = new List<string>();
            Tween t = Tween.To(() => x, v => x = v, 10f, 1);
            t.Ease = Ease.Linear;
            t.Loops = 2;
            t.LoopKind = kind;
            t.OnStart = () => events.Add("start");
            t.OnStep = () => events.Add("step");
            t.OnComplete = () => events.Add("complete");
            t.OnKill = () => events.Add("kill");
            var seen = new List<float> { x };
            for (int i = 0; i < 4; i++)
            {
                test.Run(1, 0.5);
                seen.Add(x);
            }
            // A loop's end is shown as the next one's start, but for the last.
            string[] shown = expected.Split(' ');
            // After one second the value is already back at the start, so "0 5 10 5 10" is seen as
            // "0 5 0 5 10". The other kinds begin their second loop where the first ended.
            if (kind == LoopKind.Restart)
                shown[2] = "0";
            Assert.Equal(string.Join(' ', shown), string.Join(' ', seen));
            Assert.Equal(["start", "step", "step", "complete", "kill"], events);
        }
    }

    [Fact]
    public void Tweens_wait_pause_complete_and_end_silently_with_their_owner()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("n") { Position = new V3(1, 0, 0) };
            Tween t = Tween.To(() => node.Position, v => node.Position = v, new V3(4, 0, 0), 1, node);
            t.Ease = Ease.Linear;
            // The goal is added to the start: 1 + 4 = 5.
            t.Relative = true;
            t.Delay = 0.5f;
            test.Run(1, 0.5);
            Assert.Equal(1, node.Position.X);
            test.Run(1, 0.5);
            // The delay used up the first half second; half of the way is now done, 1 + 2 = 3.
            Assert.Equal(3, node.Position.X);
            t.Pause();
            test.Run(5);
            Assert.Equal(3, node.Position.X);
            // Must come before Complete, which would otherwise end the tween for good and leave
            // nothing to restart.
            t.AutoKill = false;
            t.Complete();
            Assert.Equal(5, node.Position.X);
            t.Restart();
            Assert.Equal(1, node.Position.X);
            test.Run(1, 0.75);
            // Restart also ends the pause and brings back the delay: 0.75 - 0.5 leaves a quarter
            // of the way, 1 + 1 = 2.
            Assert.Equal(2, node.Position.X);

            node.DestroyNow();
            test.Run(3);
            // The owner's end kills the tween before it can touch the ended node, which would have
            // logged a problem.
            Assert.True(t.Killed);
            Assert.Empty(test.Problems);
        }
    }

    [Fact]
    public void A_sequence_moves_its_parts_at_their_times()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            float a = 0, b = 0;
            bool done = false;
            Tween Part(Func<float> get, Action<float> set)
            {
                Tween t = Tween.To(get, set, 1f, 1);
                t.Ease = Ease.Linear;
                return t;
            }
            Sequence s = Sequence.Make();
            // The sequence has an ease of its own on top of those of its parts; any other would
            // bend the times checked below.
            s.Ease = Ease.Linear;
            s.Append(Part(() => a, v => a = v)).Append(Part(() => b, v => b = v));
            s.OnComplete = () => done = true;
            test.Run(1, 0.5);
            Assert.Equal((0.5f, 0f), (a, b));
            test.Run(1, 1);
            // At 1.5 seconds: this one frame crosses from the first part into the second, and the
            // first must still land exactly on 1.
            Assert.Equal((1f, 0.5f, false), (a, b, done));
            test.Run(1, 0.5);
            Assert.Equal((1f, 1f, true), (a, b, done));
        }
    }
}
