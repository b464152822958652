namespace LastCamp.Game.Render;

/// <summary>Effects over the whole picture.</summary>
public static class CameraEffectManager
{
    public static void PlayRadialBlur(V2 center, float keepInterval, float blurFactor, float sampleStrength, int sampleDist, int downSampleFactor, float inDuration, float outDuration) { }
    public static void PlayRaidalBlur3Dpoint(Camera? camera, V3 point, float keepInterval, float blurFactor, float sampleStrength, int sampleDist, int downSampleFactor, float inDuration, float outDuration) { }
    public static void StopRadialBlur(bool complete) { }
    public static void Blink(float duration) { }
    public static void Gray(float duration) { }
    public static void CancelGray(float duration) { }
}
