using LastCamp.Game.Platform;
using Md;

namespace LastCamp.Game.Server;

/// <summary>Tells the service which rivals are near enough to hear each other, whenever that changes. It passes on what players say.</summary>
sealed class EarshotReport
{
    const double Pause = 0.25;

    readonly List<string> rivals = [];
    List<(string Speaker, string Hearer)> told = [], found = [];
    double rest;
    bool repeats;

    /// <summary>A service that was started anew, or has missed something, hears all of it once more.</summary>
    public void Repeat() => repeats = true;

    public void Update()
    {
        rest -= Time.UnscaledDelta;
        if (rest > 0)
            return;
        rest = Pause;
        found.Clear();
        foreach (Player speaker in ObjManager.Instance.playerOnList)
        {
            if (speaker.Info is { IsAI: false } info)
                FindHearers(speaker, info.UID);
        }
        if (!repeats && found.SequenceEqual(told))
            return;
        (told, found, repeats) = (found, told, false);
        var news = new NearbyPlayers();
        foreach ((string speaker, string hearer) in told)
            news.List.Add(new NearbyPlayer { Uid = speaker, NearUid = hearer });
        ServerMsgHandler.Instance.Send(BATTLE_CMD.NearbyPlayers, news);
    }

    void FindHearers(Player speaker, string uid)
    {
        Earshot.FindRivals(speaker, Earshot.SquaredRange, rivals);
        for (int i = 0; i < Math.Min(rivals.Count, Earshot.MostRivals); i++)
            found.Add((uid, rivals[i]));
    }
}
