namespace LastCamp.Game.Render;

/// <summary>Gives a camera that shows somebody apart from the scene air of its own.</summary>
public static class PreviewCameraFeature
{
    public enum FogMode
    {
        Linear = 1,
        Exponential,
        ExponentialSquared,
    }

    /// <summary>Where haze that grows without end has covered nearly all, in lengths of one by its density.</summary>
    const float NearlyAll = 3, NearlyAllSquared = 1.73f;

    public sealed record RenderSettingsData(bool fogEnabled, FogMode fogMode, Color fogColor, float fogDensity = 0, float fogStartDistance = 0, float fogEndDistance = 0);

    /// <summary>Without settings the camera sees the scene's air again; switched off, it sees a clear backdrop of the colour.</summary>
    public static void Override(Camera camera, RenderSettingsData? data)
    {
        if (data is null)
        {
            camera.Air = null;
            return;
        }
        (float start, float end) = data.fogMode switch
        {
            FogMode.Exponential => (0, NearlyAll / data.fogDensity),
            FogMode.ExponentialSquared => (0, NearlyAllSquared / data.fogDensity),
            _ => (data.fogStartDistance, data.fogEndDistance),
        };
        camera.Air = new Air(data.fogColor, start, end, data.fogEnabled ? 1 : 0);
    }
}
