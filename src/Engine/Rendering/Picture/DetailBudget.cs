namespace LastCamp.Engine;

/// <summary>
/// A view that leaves triangles over gets finer levels of detail; a full one gives them back, and at the lowest tier gets coarser ones. It goes by steps,
/// since levels are mixed for a moment while they change, and things in between look dotted.
/// </summary>
sealed class DetailBudget
{
    const float Step = 1.15f;

    /// <summary>Shares of the tier's triangles; grass takes the rest.</summary>
    const float RoomLeft = 0.53f, Full = 0.62f;

    const double SecondsBetweenSteps = 2, SecondsWhenFull = 0.5;

    double changed;

    /// <summary>How much larger things count when their level is chosen.</summary>
    internal float Factor { get; private set; } = 1;

    /// <summary>Asked after each picture with the triangles of all that is solid, but for grass.</summary>
    internal void Fit(long triangles, Tier tier)
    {
        float share = (float)triangles / tier.SolidTriangles;
        double passed = Time.Seconds - changed;
        float wanted = share > Full ? Factor / Step : share < RoomLeft ? Factor * Step : Factor;
        wanted = Math.Clamp(wanted, tier.LeastDetail, tier.MostDetail);
        // While time stands still, levels can't be mixed.
        if (wanted == Factor || Time.UnscaledDelta == 0 || (passed >= 0 && passed < (wanted < Factor ? SecondsWhenFull : SecondsBetweenSteps)))
            return;
        (Factor, changed) = (wanted, Time.Seconds);
    }
}
