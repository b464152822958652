using System.Diagnostics;
using LastCamp.Bench.Camp;

namespace LastCamp.Bench;

/// <summary>Three restless players in a real camp with short battles. Now and then the camp is killed and opened again.</summary>
sealed class RestlessEvening(int seed, SoakReport report, string logs)
{
    const int Port = 23400;

    static readonly string[] Names = ["Ada", "Marlo", "Nadia"];

    readonly Random dice = new(seed);
    readonly Stopwatch clock = new();
    TimeSpan length;

    public async Task Spend(TimeSpan time)
    {
        length = time;
        string battle = $"dotnet \"{CampProcess.BattleServer}\" --seconds 60";
        if (logs.Length > 0)
        {
            string script = Path.Combine(Directory.CreateDirectory(logs).FullName, "battle.sh");
            File.WriteAllText(script, $"exec {battle} --log \"$@\" > \"{Path.GetDirectoryName(script)}/battle-$$.log\" 2>&1\n");
            battle = $"bash \"{script}\"";
        }
        using var camp = new CampProcess(Port, "--wait", "3", "--battle", battle) { Said = Hear };
        await camp.Open();
        clock.Start();
        Task[] players = [.. Names.Select((name, i) => Task.Factory.StartNew(() => Play(name, i), TaskCreationOptions.LongRunning))];
        while (!players.All(static player => player.IsCompleted))
        {
            await Task.WhenAny(Task.WhenAll(players), Task.Delay(TimeSpan.FromSeconds(dice.Next(60, 400))));
            if (clock.Elapsed > length)
                break;
            report.Count("camps-killed");
            camp.Kill();
            await Task.Delay(TimeSpan.FromSeconds(dice.Next(12)));
            await camp.Open();
        }
        await Task.WhenAll(players);
    }

    void Play(string name, int number)
    {
        string home = Directory.CreateTempSubdirectory("soak-").FullName;
        for (int start = 1; clock.Elapsed < length; start++)
        {
            report.Count("programs");
            using StreamWriter? log = logs.Length > 0 ? File.CreateText(Path.Combine(logs, $"{name}-{start}.log")) : null;
            using var guest = new RestlessGuest(name, home, $"127.0.0.1:{Port}", seed * 1000 + number * 100 + start, report, log);
            guest.Play(() => clock.Elapsed > length);
        }
        Directory.Delete(home, recursive: true);
    }

    void Hear(string line)
    {
        Console.WriteLine(line);
        if (line.Contains("Something failed", StringComparison.Ordinal) || line.Contains("has ended. ", StringComparison.Ordinal) || line.Contains("was dropped", StringComparison.Ordinal))
            report.Fault(line[9..], "the camp");
    }
}
