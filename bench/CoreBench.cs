using System.Text;
using LastCamp.Game.App;
using LastCamp.Game.GameData;

namespace LastCamp.Bench;

/// <summary>What every program pays at its start and in every frame: data tables, events, pools.</summary>
sealed class CoreBench : IBench
{
    public string Name => "core";
    public string About => "loading all data tables";

    public void Run(string[] args)
    {
        // The first program of a process also pays for compiling; a player's machine does so at every start.
        Measure.Print("tables-load-first-ms", LoadTables(), "ms");
        var again = new List<double>();
        for (int i = 0; i < 10; i++)
            again.Add(LoadTables());
        again.Sort();
        Measure.Print("tables-load-ms", again[again.Count / 2], "ms");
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
