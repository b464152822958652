/*
 * Drives a peer through one frame. Run advances the clock and walks the phases in enum order; in
 * each, the fixed work of RunOwn comes first, then the engine's appended steps, then the game's
 * hooks. Objects doomed during the frame are destroyed at one point, between the engine's steps
 * and the hooks of PostLateUpdate. Quit ends the scenes outside this cycle, using the same
 * EndDoomed.
 */
namespace LastCamp.Engine;

/// <summary>Runs a peer's frame: the engine's own steps of each phase, then the hooks of the game.</summary>
sealed class FrameLoop(Peer peer)
{
    readonly List<Action>[] steps = MakeLists();
    readonly List<Action>[] hooks = MakeLists();
    readonly ComponentLoop components = new();
    readonly RoutineRunner routines = new();
    readonly TweenRunner tweens = peer.Get<TweenRunner>();
    readonly PosedList posed = peer.Get<PosedList>();
    readonly InputState input = peer.Get<InputState>();
    readonly FinishQueue finished = peer.Get<FinishQueue>();
    readonly AppState app = peer.Get<AppState>();
    readonly List<EngineObject> ending = [];

    internal ComponentLoop Components => components;
    internal RoutineRunner Routines => routines;

    static List<Action>[] MakeLists()
    {
        // One list for each phase, indexed by its number; End must stay the last phase, or a later
        // one would have no list and no turn in Run.
        var lists = new List<Action>[(int)Phase.End + 1];
        for (int i = 0; i < lists.Length; i++)
            lists[i] = [];
        return lists;
    }

    internal void Append(Phase phase, Action action) => hooks[(int)phase].Add(action);

    /// <summary>Adds a step of the engine itself; it runs before the game's hooks of its phase.</summary>
    internal void AppendEngine(Phase phase, Action action) => steps[(int)phase].Add(action);

    internal void Run(double seconds)
    {
        app.RunAtStart();
        peer.Clock.Advance(seconds);
        for (Phase phase = Phase.TimeUpdate; phase <= Phase.End; phase++)
        {
            // Skips the engine's steps and the game's hooks of this phase alike.
            if (phase == Phase.Rendering && peer.Headless)
                continue;
            RunOwn(phase);
            RunAll(steps[(int)phase]);
            if (phase == Phase.PostLateUpdate)
                EndDoomed();
            RunAll(hooks[(int)phase]);
        }
        // Checked after the last phase, so a frame in which quitting is asked for still runs to
        // its end.
        if (app.IsQuitting)
            app.TellQuitting();
    }

    void RunOwn(Phase phase)
    {
        switch (phase)
        {
            case Phase.TimeUpdate:
                input.Advance();
                break;
            case Phase.EarlyUpdate:
                finished.Run();
                break;
            case Phase.Update:
                // Components start before they tick; routines and tweens then see what the ticks
                // of this frame changed.
                components.Start();
                components.Tick();
                routines.Step();
                tweens.Run();
                break;
            case Phase.PreLateUpdate:
                posed.Run(Time.Delta);
                components.LateTick();
                break;
            case Phase.End:
                routines.StepFrameEnd();
                break;
        }
    }

    internal static void RunAll(List<Action> actions)
    {
        // An index loop lets an action append to this list while it runs, where foreach would
        // throw. Each action has its own catch, so a failing one is logged, the rest still run,
        // and it stays listed for the next frame.
        for (int i = 0; i < actions.Count; i++)
        {
            try
            {
                actions[i]();
            }
            catch (Exception e)
            {
                Log.Caught(e);
            }
        }
    }

    internal void EndDoomed()
    {
        // What ends may doom others, which then end in the same frame.
        while (peer.Doomed.Count > 0)
        {
            // Moved to a second list first, because DestroyNow may add to Doomed while this one is
            // walked.
            ending.AddRange(peer.Doomed);
            peer.Doomed.Clear();
            foreach (EngineObject o in ending)
                o.DestroyNow();
            ending.Clear();
        }
    }

    internal void Quit()
    {
        // Quitting is told while the scenes still stand; EndDoomed comes last to destroy what the
        // steps before it doomed.
        app.TellQuitting();
        peer.Find<SceneList>()?.EndAll();
        EndDoomed();
    }
}
