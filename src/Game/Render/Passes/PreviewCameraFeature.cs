namespace LastCamp.Game.Render;

/// <summary>
/// Lets the camera of its node see air of its own, to show somebody apart from the scene. All others go on seeing the scene's, so nothing has to be put back.
/// </summary>
[AutoRegistLua]
public sealed class PreviewCameraFeature : Component
{
    public enum FogMode
    {
        Linear = 1,
        Exponential,
        ExponentialSquared,
    }

    /// <summary>Where haze that grows without end has covered nearly all, in lengths of one by its density.</summary>
    const float NearlyAll = 3, NearlyAllSquared = 1.73f;

    /// <summary>Switched off, the fog leaves a clear backdrop of its colour.</summary>
    [AutoRegistLua]
    public sealed class RenderSettingsData
    {
        public bool fogEnabled;
        public FogMode fogMode = FogMode.Linear;
        public Color fogColor = new(0.5f, 0.5f, 0.5f, 1);
        public float fogDensity, fogStartDistance, fogEndDistance;

        internal Air Air
        {
            get
            {
                (float start, float end) = fogMode switch
                {
                    FogMode.Exponential => (0, NearlyAll / fogDensity),
                    FogMode.ExponentialSquared => (0, NearlyAllSquared / fogDensity),
                    _ => (fogStartDistance, fogEndDistance),
                };
                return new Air(fogColor, start, end, fogEnabled ? 1 : 0);
            }
        }
    }

    public bool overrideEnvironment;
    public RenderSettingsData data = new();

    Camera? own;

    protected override void OnActivate()
    {
        own = Node.Get<Camera>();
        Camera.Begin += BeforeRendering;
    }

    protected override void OnDeactivate()
    {
        Camera.Begin -= BeforeRendering;
        own?.Air = null;
    }

    void BeforeRendering(Camera camera)
    {
        if (ReferenceEquals(camera, own))
            camera.Air = overrideEnvironment ? data.Air : null;
    }
}
