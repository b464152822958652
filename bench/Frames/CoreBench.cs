using System.Text;
using LastCamp.Game.App;
using LastCamp.Game.Core;
using LastCamp.Game.GameData;

namespace LastCamp.Bench;

/// <summary>What every program pays at its start and in every frame: data tables, events, pools.</summary>
sealed class CoreBench : IBench
{
    public string Name => "core";
    public string About => "loading all data tables, events, pooled things and calls into scripts";

    public void Run(CommandLine options)
    {
        // The first program of a process also pays for compiling; a player's machine does so at every start.
        Measure.Print("tables-load-first-ms", LoadTables(), "ms");
        var again = new List<double>();
        for (int i = 0; i < 10; i++)
            again.Add(LoadTables());
        again.Sort();
        Measure.Print("tables-load-ms", again[again.Count / 2], "ms");

        using var peer = new Peer();
        using Peer.Scope _ = peer.Enter();
        peer.Get<LogSink>().ToConsole = false;
        for (int i = 0; i < 3; i++)
            EventCenter.eventDispatcher.addListener<int, V3>(SystemEvent.ON_AIR_DROP_CREATE, new Listener().Hear);
        Repeat("event", static i => EventCenter.sendForNative(SystemEvent.ON_AIR_DROP_CREATE, i, V3.One));
        Repeat("pool", static _ => BattlePool.get<Thing>("thing").recycleSelf());

        using var lua = new LuaState();
        lua.Run("function Hear(name, n, at) end", "bench");
        LuaFunction hear = lua.GetFunction("Hear")!;
        Repeat("script-event", i => hear.Send("EVENT", i, 1.5f));
    }

    /// <summary>Prints time and memory of one step, the best of several runs.</summary>
    static void Repeat(string name, Action<int> step)
    {
        const int Steps = 1_000_000;
        double best = double.MaxValue;
        long bytes = 0;
        for (int run = 0; run < 7; run++)
        {
            // The runtime compiles anew what it sees running often, in the background.
            Thread.Sleep(100);
            long before = GC.GetAllocatedBytesForCurrentThread(), start = System.Diagnostics.Stopwatch.GetTimestamp();
            for (int i = 0; i < Steps; i++)
                step(i);
            best = Math.Min(best, System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalNanoseconds / Steps);
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Measure.Print($"ns-per-{name}", best, "ns");
        Measure.Print($"bytes-per-{name}", (double)bytes / Steps, "bytes");
    }

    sealed class Thing : PoolObj;

    sealed class Listener
    {
        float sum;

        public void Hear(int n, V3 at) => sum += n + at.X;
    }

    static double LoadTables()
    {
        byte[] file = File.ReadAllBytes(Path.Combine((string)AppContext.GetData("LastCamp.Content")!, "ServerOnly/config.txt"));
        using var peer = new Peer();
        using Peer.Scope _ = peer.Enter();
        peer.Get<LogSink>().ToConsole = false;
        GameSettings.Instance.init();
        long start = System.Diagnostics.Stopwatch.GetTimestamp();
        ExcelData.Load(Encoding.UTF8.GetString(file));
        foreach (string name in ExcelData.Names)
            ExcelData.Find(name);
        return System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
