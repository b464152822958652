namespace LastCamp.Engine;

/// <summary>
/// Where the sole of a foot stands, seen from the body's own node. With the heel up it turns about the ball, with the toes up about the
/// heel, so that the point on the ground stays where it is, also between two movements.
/// </summary>
public struct Sole
{
    // Of the human foot: how high the ankle is above the sole, and how far the ball lies ahead of it and the heel behind.
    public const float Ankle = 0.1f, Ball = 0.125f, Heel = 0.06f;

    /// <summary>From the foot's frame to that of its bone, whose x axis points to the toes.</summary>
    public static Q OfBone => SimMath.FromAxes(new V3(0, 0, 1), new V3(1, 0, 0), new V3(0, 1, 0));

    /// <summary>The point below the ankle, with the foot flat.</summary>
    public V3 Place;

    /// <summary>Degrees to the right.</summary>
    public float Yaw;

    /// <summary>Above 0 the heel is up, below it the toes.</summary>
    public float Pitch;

    /// <summary>1: the leg follows the sole. 0: the foot goes where the bones take it, as in a roll.</summary>
    public float Hold;

    /// <summary>The foot's frame on the sole below the ankle: z ahead, y up.</summary>
    public readonly Spot Foot(float pitch)
    {
        V3 about = new(0, 0, pitch >= 0 ? Ball : -Heel);
        Q tip = SimMath.Euler(pitch, 0, 0), yaw = SimMath.Euler(0, Yaw, 0);
        return new Spot(Place + yaw * (about - tip * about), yaw * tip);
    }

    public readonly Spot Foot() => Foot(Pitch);

    /// <summary>Lets the heel rise when the leg is too short to stand flat, instead of dragging the foot along.</summary>
    public void Raise(V3 hip, float leg)
    {
        if (Pitch <= -2 || Length(Pitch, hip) <= leg)
            return;
        float low = Pitch, high = 80;
        for (int i = 0; i < 12; i++)
        {
            float middle = (low + high) / 2;
            if (Length(middle, hip) > leg)
                low = middle;
            else
                high = middle;
        }
        if (high < 79)
            Pitch = high;
    }

    readonly float Length(float pitch, V3 hip) => SimMath.Distance(Foot(pitch).Point(new V3(0, Ankle, 0)), hip);
}
