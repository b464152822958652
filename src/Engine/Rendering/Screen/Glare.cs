namespace LastCamp.Engine;

/// <summary>What bright light does in the eye: it blooms round its source, and the sun sends rays past whatever stands before it.</summary>
sealed class Glare(Painter painter, Sheets sheets)
{
    const string Soften = "Hidden/Soften";
    const int Halving = 0, Doubling = 1, Rays = 2;

    /// <summary>Rays are gone when the sun stands this many picture widths outside.</summary>
    const float RaysReach = 0.8f;

    /// <summary>Gives the last shader's values: the sun's place on the screen, the share of rays, the share of bloom.</summary>
    internal V4 Draw(RenderTexture light, in FrameBlock frame, bool warmsUp)
    {
        int levels = painter.Tier.BloomLevels;
        if (levels == 0 || (frame.Bloom <= 0 && !warmsUp))
            return default;
        painter.Global(Ids.Bloom, Spread(light, 0, levels));
        V3 sun = SunOnScreen(frame);
        if (sun.Z > 0 || warmsUp)
        {
            RenderTexture quarter = Half(Half(light, 0), 1), rays = sheets.Get("rays", quarter.Size);
            painter.Fill(rays, Soften, quarter, Rays, new V4(sun, 0));
            painter.Global(Ids.Shafts, rays);
        }
        return new V4(sun, frame.Bloom);
    }

    // Light spreads over ever smaller copies of the picture, which are joined again from the smallest up.
    RenderTexture Spread(RenderTexture from, int level, int levels)
    {
        RenderTexture half = Half(from, level);
        painter.Fill(half, Soften, from, Halving, new V4(level == 0 ? 1 : 0));
        if (level + 1 == levels)
            return half;
        RenderTexture wider = Spread(half, level + 1, levels), joined = sheets.Get("bloom", half.Size, number: level);
        painter.Global(Ids.Second, half);
        painter.Fill(joined, Soften, wider, Doubling);
        return joined;
    }

    RenderTexture Half(RenderTexture of, int level) => sheets.Get("halved", of.Size / 2, number: level);

    static V3 SunOnScreen(in FrameBlock frame)
    {
        V4 clip = frame.ToClip.Transform(frame.Sun);
        if (clip.W <= 0)
            return default;
        V2 fromMiddle = new V2(clip.X, clip.Y) / clip.W / 2;
        float outside = MathF.Max(MathF.Abs(fromMiddle.X), MathF.Abs(fromMiddle.Y)) - 0.5f;
        return new V3(fromMiddle + new V2(0.5f), SimMath.Clamp01(1 - outside / RaysReach));
    }
}
