namespace LastCamp.Bench;

/// <summary>
/// Holds what people carry on their own devices, which are ahead of the battle, against what the server says. When somebody has come to rest the two
/// must be the same, whatever he did in between.
/// </summary>
sealed class Rests(NetPeer server)
{
    /// <summary>Seconds. What differs only because the server has seen more already is the same by then.</summary>
    const double Again = 1;

    /// <summary>What differed as somebody came to rest; null once that is judged.</summary>
    readonly Dictionary<NetPeer, HashSet<string>?> first = [];

    /// <summary>What went apart earlier, and may stay so for long.</summary>
    readonly Dictionary<NetPeer, HashSet<string>> known = [];

    int rests;

    /// <summary>Looks at a client after each of its pictures.</summary>
    public void Look(NetPeer client)
    {
        double rested = client.RestsFor;
        if (rested == 0)
        {
            first.Remove(client);
        }
        else if (!first.TryGetValue(client, out HashSet<string>? before))
        {
            first[client] = Differences(client);
        }
        else if (before is not null && rested >= Again)
        {
            rests++;
            first[client] = null;
            before.IntersectWith(Differences(client));
            Judge(client, before);
            server.Supply(client);
        }
    }

    public void Tell() => Measure.Print("rests", rests, "");

    void Judge(NetPeer client, HashSet<string> differences)
    {
        List<string> news = [.. differences.Except(known.GetValueOrDefault(client) ?? [])];
        known[client] = differences;
        if (news.Count == 0)
            return;
        Measure.Fail($"{client.Name} and the server part after {client.Rush}");
        news.ForEach(static difference => Console.WriteLine("  " + difference));
        client.TellCourse(client);
        server.TellCourse(client);
    }

    HashSet<string> Differences(NetPeer client) =>
        client.BelongingsOf(client) is { } here && server.BelongingsOf(client) is { } there
            ? [.. here.Where(thing => there[thing.Key] != thing.Value).Select(thing => $"{thing.Key}: {thing.Value} there, {there[thing.Key]} on the server")]
            : [];
}
