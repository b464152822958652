/*
 * Checks how long routines pause at each kind of yield, who may stop them and what happens when
 * they throw. Worker holds the routines and logs each step; the tests start them, run frames and
 * compare the log. StartRoutine runs the body at once up to its first yield, and later frames
 * carry it on.
 */
using System.Collections;

namespace LastCamp.Engine.Tests;

public class RoutineTests
{
    sealed class Worker : Component
    {
        public List<string> Log = [];

        public IEnumerator Steps()
        {
            Log.Add("start");
            yield return null;
            Log.Add("next frame");
            yield return new Wait(0.25f);
            Log.Add("waited");
            yield return Inner();
            Log.Add("inner done");
            yield return Wait.FrameEnd;
            Log.Add("frame end");
        }

        IEnumerator Inner()
        {
            Log.Add("inner");
            yield return null;
        }

        /// <summary>
        /// Yields first, so that the exception comes out of a running frame and not out of
        /// StartRoutine.
        /// </summary>
        public IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("test");
        }

        public IEnumerator Forever()
        {
            // The finally block shows whether an abandoned routine is properly closed, as it runs
            // only when the iterator is disposed.
            try
            {
                while (true)
                {
                    Log.Add("again");
                    yield return null;
                }
            }
            finally
            {
                Log.Add("closed");
            }
        }
    }

    [Fact]
    public void Each_wait_lasts_as_long_as_it_says()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Worker w = new Node("a").Add<Worker>();
            Routine r = w.StartRoutine(w.Steps());
            var seen = new List<string>();
            for (int frame = 0; frame < 8; frame++)
            {
                // Taken before the run, so entry n shows what was logged by the nth frame, and
                // entry 0 what StartRoutine did by itself.
                seen.Add(string.Join("+", w.Log));
                w.Log.Clear();
                test.Run();
            }
            // The wait begun in frame 1 passes 0.25 seconds in frame 4. The inner routine starts
            // in that same frame and holds up the outer one until frame 5, where FrameEnd resumes
            // before the frame is over.
            Assert.Equal(["start", "next frame", "", "", "waited+inner", "inner done+frame end", "", ""], seen);
            Assert.True(r.Done);
        }
    }

    [Fact]
    public void A_routine_survives_deactivation_and_ends_with_its_component_or_by_its_owner_alone()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("a");
            Worker w = node.Add<Worker>(), other = node.Add<Worker>();
            Routine r = w.StartRoutine(w.Forever());
            node.Active = false;
            test.Run(2);
            // Neither call may touch r, since it was started by w and not by other, though both
            // sit on one node.
            other.StopRoutine(r);
            other.StopRoutines();
            // One from the start and one for each of the two frames, although the node is
            // inactive.
            Assert.Equal(["again", "again", "again"], w.Log);
            List<string> log = w.Log;
            w.DestroyNow();
            test.Run(2);
            // Destroying the owner closes the routine, and two more frames add nothing.
            Assert.Equal(["again", "again", "again", "closed"], log);
        }
    }

    [Fact]
    public void A_failing_routine_is_logged_and_ends()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Worker w = new Node("a").Add<Worker>();
            Routine r = w.StartRoutine(w.Fails());
            test.Run(3);
            Assert.True(r.Done);
            Assert.Single(test.Problems);
        }
    }

    sealed class StartsInTick : Component
    {
        public int Frames;

        protected internal override void Tick()
        {
            // Count sets Frames to 1 before its first yield, that is, inside this call, so later
            // ticks start no second routine.
            if (Frames == 0)
                StartRoutine(Count());
        }

        IEnumerator Count()
        {
            Frames = 1;
            yield return null;
            Frames = 2;
        }
    }

    [Fact]
    public void A_routine_started_in_a_tick_goes_on_in_the_next_frame()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            StartsInTick c = new Node("a").Add<StartsInTick>();
            test.Run();
            // Still 1: the frame that started the routine must not also resume it, or its yield
            // would last no time at all.
            Assert.Equal(1, c.Frames);
            test.Run();
            Assert.Equal(2, c.Frames);
        }
    }
}
