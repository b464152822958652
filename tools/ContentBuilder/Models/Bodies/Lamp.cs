namespace LastCamp.ContentBuilder;

/// <summary>Light from one direction on somebody who stands for a picture, with the shadows it throws.</summary>
sealed class Lamp
{
    /// <summary>Metres that the shadows cover, round the middle of the body.</summary>
    const float Field = 2.4f;

    readonly Raster shadows;
    readonly Spot place;
    readonly int size;

    /// <param name="size">Points a side of the shadow's picture: the fewer, the softer.</param>
    internal Lamp(V3 towards, V3 color, int size, Corner[] corners)
    {
        (Towards, Color, this.size) = (SimMath.Normalize(towards), color, size);
        place = Body.Facing(new V3(0, Body.HipHeight, 0), -Towards, V3.UnitX);
        shadows = new Raster(size, size);
        for (int i = 0; i < corners.Length; i += 3)
            shadows.Fill(i, Seen(corners[i].Place), Seen(corners[i + 1].Place), Seen(corners[i + 2].Place));
    }

    internal V3 Towards { get; }
    internal V3 Color { get; }

    /// <summary>The share of the light that falls on a surface.</summary>
    internal float On(V3 at, V3 normal)
    {
        float facing = SimMath.Dot(normal, Towards), point = Field / size;
        if (facing <= 0)
            return 0;
        // Lifted off its surface, so that it does not shade itself.
        V3 p = Seen(at + normal * (2 * point));
        int left = (int)(p.X - 0.5f), low = (int)(p.Y - 0.5f);
        float right = p.X - 0.5f - left, up = p.Y - 0.5f - low;
        return facing * SimMath.Lerp(SimMath.Lerp(Open(0, 0), Open(1, 0), right), SimMath.Lerp(Open(0, 1), Open(1, 1), right), up);

        float Open(int x, int y) => shadows.DepthAt(left + x, low + y) > p.Z - point ? 1 : 0;
    }

    V3 Seen(V3 at)
    {
        V3 p = place.Local(at);
        return new V3((p.X / Field + 0.5f) * size, (p.Y / Field + 0.5f) * size, p.Z);
    }
}
