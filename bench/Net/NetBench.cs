namespace LastCamp.Bench;

/// <summary>A battle server and its clients in one process, over a network as bad as wished. All must agree about every logic frame.</summary>
sealed class NetBench : IBench
{
    public string Name => "net";
    public string About => "[--mode 10004] [--clients 3] [--bots 7] [--level 0] [--seconds 120] [--delay 60] [--jitter 10] [--loss 0] [--fps 60,45,144] [--late SECONDS] [--anew SECONDS] [--snapshot] [--away SECONDS] [--stall MILLISECONDS] [--replays 0|1] [--pictures FOLDER] [--seed 1] [--turning] [--roam] [--hasty] [--deeds] [--census FIRST-FRAME] [--log]: peers of one battle, compared frame by frame; the first client is the whole game";

    public void Run(CommandLine options)
    {
        using var trial = new NetTrial(options);
        trial.Play();
        trial.Tell();
    }
}
