namespace LastCamp.Bench;

/// <summary>A measurement that can be started by its name. Add a class, and the program finds it.</summary>
interface IBench
{
    string Name { get; }
    string About { get; }
    void Run(CommandLine options);
}
