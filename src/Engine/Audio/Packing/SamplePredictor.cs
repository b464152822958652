namespace LastCamp.Engine;

/// <summary>Guesses a channel's next sample by drawing on the line or curve through the last ones.</summary>
struct SamplePredictor
{
    internal const int OrderBits = 2, Orders = 1 << OrderBits;

    int last, second, third;

    /// <summary>Through how many samples; none suits hiss, three suit deep tones.</summary>
    internal int Order;

    internal readonly int Guess => Order switch
    {
        0 => 0,
        1 => last,
        2 => 2 * last - second,
        _ => 3 * (last - second) + third,
    };

    internal void Learn(int sample) => (last, second, third) = (sample, last, second);
}
