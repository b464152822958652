using System.Reflection;
using LastCamp.Bench;

// Each measurement is one class in one file; its name is the sub-command.
List<IBench> all = [.. Assembly.GetExecutingAssembly().GetTypes()
    .Where(t => t.IsClass && t.IsAssignableTo(typeof(IBench)))
    .Select(t => (IBench)Activator.CreateInstance(t)!)
    .OrderBy(b => b.Name, StringComparer.Ordinal)];

if (args.Length > 0 && all.Find(b => b.Name == args[0]) is { } chosen)
{
    try
    {
        chosen.Run(new CommandLine(args[1..]));
    }
    catch (FormatException e)
    {
        Measure.Fail($"{e.Message}\n{chosen.Name} {chosen.About}");
    }
    return Environment.ExitCode;
}
Console.Error.WriteLine("What to measure:");
foreach (IBench b in all)
    Console.Error.WriteLine($"  {b.Name,-12} {b.About}");
return 1;
