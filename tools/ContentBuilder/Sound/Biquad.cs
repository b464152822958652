/*
 * Filters one sample at a time with two remembered values. Tune must run before Run, as a fresh
 * filter has only zeros and stays silent. Since Tune leaves z1 and z2 alone, it may be called
 * again in the middle of a sound.
 */
namespace LastCamp.ContentBuilder;

/// <summary>A filter of second order that can be tuned while it runs.</summary>
struct Biquad
{
    const double Nothing = 1e-20;

    double b0, b1, b2, a1, a2, z1, z2;

    internal void Tune(string kind, double hz, double q, double gain)
    {
        double w = 2 * Math.PI * hz / Synth.Rate, c = Math.Cos(w), s = Math.Sin(w);
        // The peak and shelf formulas use the gain twice, hence 40 and not 20: 12 dB gives a ≈ 2
        // and a factor of about 4.
        double alpha = s / (2 * q), a = Math.Pow(10, gain / 40), a0;
        switch (kind)
        {
            case "lp":
                (b0, b1, b2, a0, a1, a2) = ((1 - c) / 2, 1 - c, (1 - c) / 2, 1 + alpha, -2 * c, 1 - alpha);
                break;
            case "hp":
                (b0, b1, b2, a0, a1, a2) = ((1 + c) / 2, -(1 + c), (1 + c) / 2, 1 + alpha, -2 * c, 1 - alpha);
                break;
            case "bp":
                (b0, b1, b2, a0, a1, a2) = (alpha, 0, -alpha, 1 + alpha, -2 * c, 1 - alpha);
                break;
            case "pk":
                (b0, b1, b2, a0, a1, a2) = (1 + alpha * a, -2 * c, 1 - alpha * a, 1 + alpha / a, -2 * c, 1 - alpha / a);
                break;
            default:
                // One set of formulas for both shelves, with the sign choosing the side. They
                // don't use q, and a kind not named above is taken as a high shelf.
                double side = kind == "ls" ? 1 : -1, r = Math.Sqrt(a) * s * Math.Sqrt(2);
                b0 = a * (a + 1 - side * (a - 1) * c + r);
                b1 = side * 2 * a * (a - 1 - side * (a + 1) * c);
                b2 = a * (a + 1 - side * (a - 1) * c - r);
                a0 = a + 1 + side * (a - 1) * c + r;
                a1 = -side * 2 * (a - 1 + side * (a + 1) * c);
                a2 = a + 1 + side * (a - 1) * c - r;
                break;
        }
        // Scaled so that Run needs no a0.
        b0 /= a0;
        b1 /= a0;
        b2 /= a0;
        a1 /= a0;
        a2 /= a0;
    }

    internal double Run(double v)
    {
        double y = b0 * v + z1;
        // A tail that dies away would end in numbers so small that processors crawl through them.
        if (Math.Abs(y) < Nothing && v == 0)
            return z1 = z2 = 0;
        // Needs the old z2, so it must come before the next line.
        z1 = b1 * v - a1 * y + z2;
        z2 = b2 * v - a2 * y;
        return y;
    }
}
