namespace LastCamp.Engine.Desktop.Tests;

/// <summary>Loses, delays, doubles and reorders what passes.</summary>
sealed class BadLine(double loss, double jitter, int seed)
{
    const double Doubled = 0.02;

    readonly Random dice = new(seed);
    readonly PriorityQueue<byte[], double> underway = new();

    public double Now { get; set; }

    public void Put(ReadOnlySpan<byte> packet)
    {
        for (int copies = dice.NextDouble() < Doubled ? 2 : 1; copies > 0; copies--)
        {
            if (dice.NextDouble() >= loss)
                underway.Enqueue(packet.ToArray(), Now + dice.NextDouble() * jitter);
        }
    }

    public IEnumerable<byte[]> Arrived()
    {
        while (underway.TryPeek(out _, out double when) && when <= Now)
            yield return underway.Dequeue();
    }
}
