using System.Diagnostics;
using System.Globalization;

namespace LastCamp.Bench;

/// <summary>What a program holds between two battles. Whatever grows with each of them fills the machine in a long evening.</summary>
sealed class Holdings
{
    readonly List<Component> components = [];
    HashSet<GpuThing> before = [];

    public void Tell(string when, RecordingGpu gpu)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        double heap = GC.GetTotalMemory(forceFullCollection: true) / 1048576.0;
        using var process = Process.GetCurrentProcess();
        components.Clear();
        Component.All(components, inactive: true);
        string added = string.Join(", ", gpu.Living.Except(before).OfType<GpuPicture>().Select(static picture => picture.Name));
        before = [.. gpu.Living];
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{when}: heap {heap:0.0} MB, working set {process.WorkingSet64 / 1048576.0:0} MB, threads {process.Threads.Count}, handles {process.HandleCount}, components {components.Count}, things to draw with {before.Count}, new pictures {added}"));
    }
}
