namespace LastCamp.Engine;

/// <summary>Something that moves nodes after all ticks and before the late ones.</summary>
interface IPosed
{
    void Pose(float dt);
}

/// <summary>Everything of a peer that poses, in the order it was activated.</summary>
sealed class PosedList
{
    readonly List<IPosed> all = [];
    readonly List<IPosed> running = [];

    internal void Add(IPosed posed) => all.Add(posed);
    internal void Remove(IPosed posed) => all.Remove(posed);

    internal void Run(float dt)
    {
        // Clip events may switch nodes on and off.
        running.AddRange(all);
        foreach (IPosed p in running)
        {
            try
            {
                if (!EngineObject.Gone(p))
                    p.Pose(dt);
            }
            catch (Exception e)
            {
                Log.Caught(e, p);
            }
        }
        running.Clear();
    }
}
