using System.Diagnostics;
using LastCamp.Engine.Desktop;

namespace LastCamp.Bench;

/// <summary>Draws a rich place in one tier of quality and tells what a frame costs.</summary>
sealed class RenderBench : IBench
{
    public string Name => "render";
    public string About => "--tier 0..3 [--view 0..2] [--frames N] [--size 1280x720] [--shot file.png]: drawing";

    public void Run(string[] args)
    {
        int tier = int.Parse(Option(args, "--tier", "0")), frames = int.Parse(Option(args, "--frames", "60"));
        string[] size = Option(args, "--size", "1280x720").Split('x');
        using var peer = new Peer(new PeerSettings { Headless = false, Packaged = "" });
        var options = new DesktopOptions { Width = int.Parse(size[0]), Height = int.Parse(size[1]), FixedRate = 60 };
        using DesktopProgram? program = DesktopProgram.Open(peer, options, out string problem);
        if (program is null)
        {
            Console.Error.WriteLine(problem);
            return;
        }
        using Peer.Scope scope = peer.Enter();
        Quality.Level = tier;
        var world = new SampleWorld(people: 20);
        world.Look(int.Parse(Option(args, "--view", "0")));
        Drawing drawing = peer.Get<Drawing>();
        var measure = new Measure();
        TimeSpan before = default;
        for (int i = 0; i < frames + 20; i++)
        {
            world.Move(i / 60.0);
            if (i == 20)
            {
                measure.Clear();
                before = Process.GetCurrentProcess().TotalProcessorTime;
            }
            measure.Time("frame", 1, () =>
            {
                program.Step();
                program.Gpu.Finish();
            });
        }
        Measure.Print("triangles", drawing.Triangles, "");
        Measure.Print("draw-calls", drawing.Draws, "");
        Measure.Print("frame-ms", measure.Median("frame") / 1000, "ms");
        Measure.Print("fastest-ms", measure.Share("frame", 0) / 1000, "ms");
        Measure.Print("processor-ms", (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / frames, "ms of all cores together");
        if (Option(args, "--shot", "") is { Length: > 0 } file)
            File.WriteAllBytes(file, drawing.Screenshot().Png());

        long bytes = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 20; i++)
            program.Step();
        Measure.Print("bytes-a-frame", (GC.GetAllocatedBytesForCurrentThread() - bytes) / 20.0, "B");

        // Waiting after each stage costs a little, so shares are measured apart.
        drawing.Stages.On = true;
        for (int i = 0; i < frames / 2 + 2; i++)
        {
            if (i == 2)
                drawing.Stages.Clear();
            program.Step();
        }
        double all = drawing.Stages.Taken.Values.Sum();
        foreach ((string stage, double taken) in drawing.Stages.Taken)
            Measure.Print($"{stage}-share", taken / all * 100, "%");
        Console.WriteLine(program.Gpu.Device);
    }

    static string Option(string[] args, string name, string usual)
    {
        int at = Array.IndexOf(args, name);
        return at >= 0 && at + 1 < args.Length ? args[at + 1] : usual;
    }
}
