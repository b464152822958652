using System.Diagnostics;

namespace LastCamp.Bench;

/// <summary>Lets restless hands play the real game for hours of its own time, and tells what no player should ever see.</summary>
sealed class SoakBench : IBench
{
    public string Name => "soak";
    public string About => "[--minutes 10] [--seed 1] [--mode 10001]: random keys and mouse through menus and battles of one or all open modes; fails when there is an error or a warning; with --stays, short battles in one program, and what it holds after each; with --camp, three players in a camp whose links break (--logs FOLDER keeps what they and the battles tell)";

    public void Run(CommandLine options)
    {
        int seed = options.Number("seed", 1), mode = options.Number("mode", 0);
        var length = TimeSpan.FromMinutes(options.Real("minutes", 10));
        var report = new SoakReport();
        if (options.Has("camp"))
        {
            new RestlessEvening(seed, report, options.Text("logs")).Spend(length).GetAwaiter().GetResult();
            report.Print();
            return;
        }
        var clock = Stopwatch.StartNew();
        // Profile and settings stay from one start of the program to the next, as they do for a player.
        string home = Directory.CreateTempSubdirectory("soak-").FullName;
        for (int start = 1; clock.Elapsed < length || !report.IsConclusive; start++)
        {
            report.Count("programs");
            using var sitting = new RestlessSitting(home, seed, start, mode, options.Has("stays"), report);
            sitting.Play(() => clock.Elapsed >= length);
        }
        Directory.Delete(home, recursive: true);
        report.Print();
    }
}
