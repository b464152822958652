namespace LastCamp.Game.Platform;

/// <summary>What an author says about one material of a mesh, or one layer of a terrain.</summary>
public sealed class SurfaceData
{
    [Setting] SurfaceType m_SurfaceType;
    [Setting] bool m_AllowDecals = true;
    [Setting] bool m_Penetration;
    [Setting] float m_Density = 1;

    public SurfaceType SurfaceType => m_SurfaceType;
    public bool AllowDecals => m_AllowDecals;
    public bool Penetration => m_Penetration;
    public float Density => m_Density;
}
