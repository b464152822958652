using System.Diagnostics.Tracing;

namespace LastCamp.Bench;

/// <summary>Names the classes that memory went to. The runtime tells about every hundred kilobytes, so it takes some battles to be fair.</summary>
sealed class Garbage : EventListener
{
    const EventKeywords Collector = (EventKeywords)1;

    readonly Dictionary<string, int> seen = [];

    /// <summary>Only what is made meanwhile counts.</summary>
    public bool Counts { get; set; }

    public void Print()
    {
        foreach ((string name, int times) in seen.OrderByDescending(s => s.Value).Take(25))
            Console.WriteLine($"garbage {times} {name}");
    }

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name == "Microsoft-Windows-DotNETRuntime")
            EnableEvents(source, EventLevel.Verbose, Collector);
    }

    protected override void OnEventWritten(EventWrittenEventArgs e)
    {
        if (!Counts || e.EventName?.StartsWith("GCAllocationTick", StringComparison.Ordinal) != true || e.PayloadNames!.IndexOf("TypeName") is not (>= 0 and var at))
            return;
        string name = e.Payload![at] as string ?? "";
        lock (seen)
            seen[name] = seen.GetValueOrDefault(name) + 1;
    }
}
