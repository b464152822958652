namespace LastCamp.Bench;

/// <summary>What logic frames cost in time and memory.</summary>
sealed class FrameToll
{
    const string Frame = "logic-frame";

    readonly Measure measure = new();
    long bytes;
    int frames;

    internal void Run(Action frame)
    {
        measure.Time(Frame, 1, () =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            frame();
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
        });
        frames++;
    }

    /// <summary>Forgets the frames that only warmed up.</summary>
    internal void Clear()
    {
        measure.Clear();
        (bytes, frames) = (0, 0);
    }

    internal void Print()
    {
        Measure.Print("logic-frame-ms", measure.Median(Frame) / 1000, "ms");
        Measure.Print("logic-frame-90%", measure.Share(Frame, 0.9) / 1000, "ms");
        Measure.Print("bytes-per-logic-frame", (double)bytes / frames, "bytes");
    }
}
