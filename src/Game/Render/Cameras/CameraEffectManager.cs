namespace LastCamp.Game.Render;

/// <summary>Short effects over the whole picture: a blow's blur, the colours of poison, closing eyes, the grey of death.</summary>
public static class CameraEffectManager
{
    /// <summary>The colours of a view.</summary>
    public readonly record struct ColorAdjumentsParameters(float exposure, float contrast, Color colorFilter, float hueShift, float saturation)
    {
        public static ColorAdjumentsParameters Lerp(ColorAdjumentsParameters a, ColorAdjumentsParameters b, float t)
        {
            t = Math.Clamp(t, 0, 1);
            return new ColorAdjumentsParameters(SimMath.Lerp(a.exposure, b.exposure, t), SimMath.Lerp(a.contrast, b.contrast, t), Color.Lerp(a.colorFilter, b.colorFilter, t),
                SimMath.Lerp(a.hueShift, b.hueShift, t), SimMath.Lerp(a.saturation, b.saturation, t));
        }
    }

    const ELayer Moods = ELayer.PostProcessing;

    static CameraMoods State => Peer.Current.Get<CameraMoods>();

    /// <summary>The first effect of a kind in the global volumes of some layers.</summary>
    public static T? GetVolumeComponent<T>(int mask) where T : VolumeEffect
    {
        foreach (Volume v in Volume.All)
        {
            if (v.Global && (mask >> v.Node.Layer & 1) != 0 && v.Profile.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    public static T? GetVolumeComponent<T>(ELayer layer) where T : VolumeEffect => GetVolumeComponent<T>(1 << (int)layer);

    /// <summary>Blurs from a point of the screen.</summary>
    public static void PlayRadialBlur(Camera? camera, V2 screenPos, float keepInterval, float blurFactor, float sampleStrength, int sampleDist, int downSampleFactor,
        float inDuration, float outDuration, Ease inEase = default, Ease outEase = default)
    {
        if (camera)
            PlayRadialBlur(screenPos / V2.Max(Engine.App.ScreenSize, V2.One), keepInterval, blurFactor, sampleStrength, sampleDist, downSampleFactor, inDuration, outDuration, inEase, outEase);
    }

    /// <summary>Blurs from a point given as shares of the view.</summary>
    public static void PlayRadialBlur(V2 center, float keepInterval, float blurFactor, float sampleStrength, int sampleDist, int downSampleFactor,
        float inDuration, float outDuration, Ease inEase = default, Ease outEase = default) =>
        Blur(() => center, keepInterval, blurFactor, sampleStrength, sampleDist, downSampleFactor, inDuration, outDuration, inEase, outEase);

    /// <summary>Blurs from a point of the world, also while the camera moves.</summary>
    public static void PlayRaidalBlur3Dpoint(Camera? camera, V3 point, float keepInterval, float blurFactor, float sampleStrength, int sampleDist, int downSampleFactor,
        float inDuration, float outDuration, Ease inEase = default, Ease outEase = default)
    {
        if (camera == null)
            return;
        Blur(() =>
        {
            V3 at = camera.ToViewport(point);
            return new V2(at.X, at.Y);
        }, keepInterval, blurFactor, sampleStrength, sampleDist, downSampleFactor, inDuration, outDuration, inEase, outEase);
    }

    public static void StopRadialBlur(bool complete)
    {
        Sequence? running = State.RadialBlurTween;
        State.RadialBlurTween = null;
        if (running is { Killed: false })
            running.Kill(complete);
    }

    public static void SetRadialBlurActive(bool active)
    {
        foreach (Volume v in Volume.All)
        {
            if (v.Profile.Get<RadialBlur>() is { } blur)
                blur.Active = active;
        }
    }

    public static void SetRadialBlurEffect(V2 center, float blurFactor, int sampleDist, float sampleStrength, int downSampleFactor)
    {
        foreach (Volume v in Volume.All)
        {
            if (v.Profile.Get<RadialBlur>() is { } blur)
                (blur.ScreenCenter, blur.BlurFactor, blur.SampleDist, blur.SampleStrength, blur.DownSampleFactor) = (center, blurFactor, sampleDist, sampleStrength, downSampleFactor);
        }
    }

    /// <summary>Leads a layer's colours from what they are to others.</summary>
    public static void PlayColorAdjuments(ELayer layer, float duration, ColorAdjumentsParameters target, Action? onComplete)
    {
        StopColorAdjuments(layer, false);
        SetColorAdjustmentsActive(layer, true);
        ColorAdjumentsParameters start = GetColorAdjuments(layer);
        var tween = Sequence.Make();
        State.colorAdjustmentTween[layer] = tween;
        tween.Append(Steps(duration, 0, 1, t => SetColorAdjustments(layer, ColorAdjumentsParameters.Lerp(start, target, t))));
        tween.OnComplete = () =>
        {
            State.colorAdjustmentTween.Remove(layer);
            onComplete?.Invoke();
        };
    }

    public static void StopColorAdjuments(ELayer layer, bool complete)
    {
        if (State.colorAdjustmentTween.Remove(layer, out Sequence? running) && !running.IsComplete)
        {
            if (!complete)
                running.OnComplete = null;
            running.Complete();
        }
        SetColorAdjustmentsActive(layer, false);
    }

    public static void SetColorAdjustmentsActive(ELayer layer, bool active)
    {
        if (GetVolumeComponent<ColorAdjustments>(layer) is { } colors)
            colors.Active = active;
    }

    public static void SetColorAdjustments(ELayer layer, ColorAdjumentsParameters p)
    {
        if (GetVolumeComponent<ColorAdjustments>(layer) is { } colors)
            (colors.Exposure, colors.Contrast, colors.Filter, colors.HueShift, colors.Saturation) = (p.exposure, p.contrast, p.colorFilter, p.hueShift, p.saturation);
    }

    public static ColorAdjumentsParameters GetColorAdjuments(ELayer layer) => GetVolumeComponent<ColorAdjustments>(layer) is { } c
        ? new ColorAdjumentsParameters(c.Exposure ?? 0, c.Contrast ?? 0, c.Filter ?? Color.White, c.HueShift ?? 0, c.Saturation ?? 0)
        : default;

    /// <summary>The eyes close for a moment.</summary>
    public static void Blink(float duration)
    {
        if (GetVolumeComponent<ScreenMood>(Moods) is not { } mood)
            return;
        (mood.InnerRing, mood.OuterRing) = (1, 0.5f);
        var blink = Sequence.Make();
        blink.Append(Steps(duration / 2, 0, 1, t => mood.Blink = t));
        blink.Append(Pause(0.2f));
        blink.Append(Steps(duration / 2, 1, 0, t => mood.Blink = t));
        blink.OnComplete = () => mood.InnerRing = mood.OuterRing = mood.Blink = null;
    }

    /// <summary>All colour leaves the picture.</summary>
    public static void Gray(float duration)
    {
        CameraMoods state = State;
        if (state.isGray)
            return;
        state.isGray = true;
        Fade(duration, toGray: true);
    }

    public static void CancelGray(float duration)
    {
        CameraMoods state = State;
        if (!state.isGray)
            return;
        state.isGray = false;
        Fade(duration, toGray: false);
    }

    static void Fade(float duration, bool toGray)
    {
        CameraMoods state = State;
        if (state.grayTween is { IsComplete: false, Killed: false } running)
            running.Kill();
        state.grayTween = null;
        if (GetVolumeComponent<ScreenMood>(Moods) is not { } mood)
            return;
        float sepia = mood.Sepia ?? 0, saturation = mood.Saturation ?? 0;
        if (toGray)
            (state.sepiaValue, state.saturateValue) = (sepia, saturation);
        (float sepiaEnd, float saturationEnd) = toGray ? (1f, -2f) : (state.sepiaValue, state.saturateValue);
        if (duration <= 0.01f)
        {
            (mood.Sepia, mood.Saturation) = (sepiaEnd, saturationEnd);
            return;
        }
        var tween = state.grayTween = Sequence.Make();
        tween.Append(Steps(duration, 0, 1, t => (mood.Sepia, mood.Saturation) = (SimMath.Lerp(sepia, sepiaEnd, t), SimMath.Lerp(saturation, saturationEnd, t))));
        tween.OnComplete = () => state.grayTween = null;
    }

    static void Blur(Func<V2> center, float keep, float factor, float strength, int samples, int downSample, float inDuration, float outDuration, Ease inEase, Ease outEase)
    {
        StopRadialBlur(true);
        var blur = State.RadialBlurTween = Sequence.Make();
        SetRadialBlurActive(true);
        blur.Append(Steps(inDuration, 0, 1, Set, inEase));
        blur.Append(Pause(keep));
        blur.Append(Steps(outDuration, 1, 0, Set, outEase));
        blur.OnComplete = static () => SetRadialBlurActive(false);

        void Set(float t) => SetRadialBlurEffect(center(), factor * t, samples, strength, downSample);
    }

    static Tween Steps(float seconds, float from, float to, Action<float> set, Ease ease = default)
    {
        float now = from;
        Tween tween = Tween.To(() => now, v => set(now = v), to, MathF.Max(seconds, 0.001f));
        tween.Ease = ease;
        return tween;
    }

    static Tween Pause(float seconds) => Tween.To(static () => 0f, static _ => { }, 0f, MathF.Max(seconds, 0.001f));

    sealed class CameraMoods
    {
        internal readonly Dictionary<ELayer, Sequence> colorAdjustmentTween = [];
        internal Sequence? RadialBlurTween, grayTween;
        internal float sepiaValue, saturateValue;
        internal bool isGray;
    }
}
