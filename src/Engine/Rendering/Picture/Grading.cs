namespace LastCamp.Engine;

/// <summary>Tells shaders what the volumes round a camera do to its colours. Later volumes win over earlier ones.</summary>
struct Grading()
{
    float exposure, contrast, saturation, hue;
    float bloom = 1, sepia, fading, innerRing = 1, outerRing = 1, blink;
    Color filter = Color.White;

    internal static void Describe(ref FrameBlock frame, Camera camera)
    {
        var all = new Grading();
        foreach (Volume volume in Volume.All)
        {
            if (!camera.PostProcessing || (camera.VolumeMask >> volume.Node.Layer & 1) == 0 || !volume.Holds(camera.Node.Position))
                continue;
            if (volume.Profile.Get<ColorAdjustments>() is { Active: true } colors)
                all.Take(colors);
            if (volume.Profile.Get<ScreenMood>() is { Active: true } mood)
                all.Take(mood);
        }
        all.Write(ref frame, camera.PostProcessing);
    }

    void Take(ColorAdjustments colors)
    {
        exposure = colors.Exposure ?? exposure;
        contrast = colors.Contrast ?? contrast;
        saturation = colors.Saturation ?? saturation;
        hue = colors.HueShift ?? hue;
        filter = colors.Filter ?? filter;
    }

    void Take(ScreenMood mood)
    {
        bloom = mood.Bloom ?? bloom;
        sepia = mood.Sepia ?? sepia;
        fading = mood.Saturation ?? fading;
        innerRing = mood.InnerRing ?? innerRing;
        outerRing = mood.OuterRing ?? outerRing;
        blink = mood.Blink ?? blink;
    }

    readonly void Write(ref FrameBlock frame, bool effects)
    {
        float colorful = MathF.Max(0, 1 + saturation / 100 + fading / 2);
        bool isMoody = colorful != 1 || contrast != 0 || hue != 0 || sepia != 0 || blink != 0;
        frame.Look = new V4(MathF.Pow(2, exposure), colorful, 1 + contrast / 200, effects ? 1 : 0);
        frame.FilterColor = filter.Vector with { W = effects ? bloom : 0 };
        frame.Mood = new V4(hue * SimMath.Radians, sepia, blink, 0);
        frame.HasMood = new V4(isMoody ? 1 : 0, innerRing, outerRing, 0);
    }
}
