using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using LastCamp.Engine;
using LastCamp.Game.App;
using LastCamp.Service;
using LastCamp.Service.Battles;
using LastCamp.Service.Gathering;
using BattleVersion = LastCamp.Game.Net.BattleVersion;

try
{
    var line = new CommandLine(args);
    ServiceOptions options = ServiceOptions.From(line);
    if (!line.Has("help"))
        return await Run(options);
    Console.WriteLine(ServiceOptions.Help);
    return 0;
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message} --help lists the options.");
    return 2;
}

static async Task<int> Run(ServiceOptions options)
{
    var journal = new Journal(Console.Out);
    Camp camp;
    try
    {
        camp = await Camp.Open(options, new BattleCommand(options.Battle), journal, Path.GetDirectoryName(Paths.Shipped)!);
    }
    catch (Exception e) when (e is IOException or UnauthorizedAccessException or Microsoft.Data.Sqlite.SqliteException)
    {
        Console.Error.WriteLine($"The camp can't open: {e.Message}");
        return 1;
    }

    await using (camp)
    {
        journal.Write($"{options.Name} is open, version {BattleVersion.Number(camp.Lobby.Version)}. Players type: {string.Join(" or ", Addresses(options.Port))}");
        journal.Write($"You can type: {Lobby.Orders}. How friends come in from outside your network stands in docs/camp.md.");
        var wishes = new Wishes();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, wishes.Hear);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, wishes.Hear);
        using var hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, wishes.HangUp);
        _ = Task.Run(() =>
        {
            while (Console.ReadLine() is { } typed)
                camp.Lobby.Obey(typed);
        });
        await wishes.ToClose;
        await Task.WhenAny(camp.Lobby.Close(), wishes.ToHurry);
        // What was said last shall still arrive.
        await Task.Delay(TimeSpan.FromSeconds(0.5));
    }
    journal.Write("closed");
    return 0;
}

static IEnumerable<string> Addresses(int port) => NetworkInterface.GetAllNetworkInterfaces()
    .Where(static card => card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback)
    .SelectMany(static card => card.GetIPProperties().UnicastAddresses)
    .Where(static address => address.Address.AddressFamily == AddressFamily.InterNetwork)
    .Select(static address => address.Address)
    .DefaultIfEmpty(IPAddress.Loopback)
    .Select(address => port == GameConst.SocketPort ? $"{address}" : $"{address}:{port}");

/// <summary>Ctrl+C asks to close; once more, not to wait any longer.</summary>
sealed class Wishes
{
    readonly TaskCompletionSource close = new(TaskCreationOptions.RunContinuationsAsynchronously), hurry = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task ToClose => close.Task;
    public Task ToHurry => hurry.Task;

    public void Hear(PosixSignalContext signal)
    {
        signal.Cancel = true;
        if (!close.TrySetResult())
            hurry.TrySetResult();
    }

    /// <summary>The terminal has gone, and may say so twice: nobody is in a hurry.</summary>
    public void HangUp(PosixSignalContext signal)
    {
        signal.Cancel = true;
        close.TrySetResult();
    }
}
