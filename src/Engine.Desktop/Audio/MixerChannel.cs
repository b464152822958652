namespace LastCamp.Engine.Desktop;

/// <summary>Plays one sound at a time on the mixing thread, and follows its order without steps that would click.</summary>
sealed class MixerChannel
{
    /// <summary>Frames over which a gun's loop closes before a shot that nobody has fired yet.</summary>
    const float ShotEdge = 150;

    /// <summary>With more shots than these waiting, the gun is faster than its loop, and shots are cut short.</summary>
    const int MostWaiting = 2;

    ChannelOrder order;
    SampleReader reader;
    V2 before, from, to, after;
    V2 gain, dull;
    float between, fade;
    int untilStart, untilStop;
    int shotFrames, shotsBegun, leftOfShot;

    /// <summary>The ticket of the last sound that has ended.</summary>
    internal int Finished { get; private set; }

    internal void Mix(in ChannelOrder wanted, Span<V2> sum)
    {
        if (wanted.Ticket == Finished)
            return;
        bool isNew = wanted.Ticket != order.Ticket;
        order = wanted;
        if (isNew)
            Begin();
        CatchUp();

        float pace = order.Pitch * order.Clip!.Rate / Mixer.Rate, open = 1 - MathF.Exp(-MathF.Tau * order.Cutoff / Mixer.Rate);
        float fadeStep = Ends() ? -StepOver(order.FadeOut) : StepOver(order.FadeIn);
        V2 gainStep = (order.Gain - gain) / sum.Length;
        int first = Math.Min(untilStart, sum.Length);
        untilStart -= first;
        bool more = true;
        for (int i = first; i < sum.Length && more; i++)
        {
            for (between += pace; between >= 1; between--)
            {
                more = order.Loop || !reader.Ended;
                (before, from, to, after) = (from, to, after, shotFrames > 0 ? NextOfShot() : Next());
            }
            dull += (Curve() - dull) * open;
            fade = Math.Clamp(fade + fadeStep, 0, 1);
            sum[i] += dull * (gain + gainStep * i) * fade;
        }
        gain = order.Gain;
        if (!more || (fadeStep < 0 && (fade == 0 || untilStart > 0)))
            Finished = order.Ticket;
    }

    void Begin()
    {
        reader = new SampleReader(order.Clip!);
        before = from = to = after = dull = default;
        gain = order.Gain;
        between = 0;
        fade = order.FadeIn > 0 ? 0 : 1;
        untilStart = untilStop = (int)(order.Delay * Mixer.Rate);
        shotFrames = order.Shots > 0 ? order.Clip!.Frames / order.Shots : 0;
        shotsBegun = leftOfShot = 0;
    }

    /// <summary>A gun's loop ends only when the last shot that was fired has been heard.</summary>
    bool Ends()
    {
        if (!order.Stopped || order.Dropped)
            return order.Dropped;
        if (untilStop > 0)
        {
            untilStop -= Mixer.Block;
            return false;
        }
        return shotFrames == 0 || (shotsBegun == order.Fired && leftOfShot <= shotFrames / 2);
    }

    void CatchUp()
    {
        if (shotFrames == 0 || leftOfShot > shotFrames / 2 || order.Fired - shotsBegun <= MostWaiting + order.Delay * Mixer.Rate / shotFrames)
            return;
        for (; leftOfShot > 0; leftOfShot--)
            Next();
    }

    V2 NextOfShot()
    {
        if (leftOfShot == 0)
        {
            if (shotsBegun == order.Fired)
                return default;
            shotsBegun++;
            leftOfShot = shotFrames;
        }
        leftOfShot--;
        return shotsBegun == order.Fired ? Next() * MathF.Min(1, leftOfShot / ShotEdge) : Next();
    }

    V2 Next()
    {
        if (reader.Ended && order.Loop)
            reader = new SampleReader(order.Clip!);
        return reader.Ended ? default : reader.Next();
    }

    /// <summary>A cubic through the last four frames; a straight line would dull every sound whose pitch is changed.</summary>
    V2 Curve() =>
        from + between / 2 * (to - before + between * (2 * before - 5 * from + 4 * to - after + between * (3 * (from - to) + after - before)));

    static float StepOver(float seconds) => 1 / MathF.Max(1, seconds * Mixer.Rate);
}
