namespace LastCamp.Game.Render;

/// <summary>Draws a line round an object, in the colour of its side or its quality.</summary>
public sealed class Outlines() : LayerEffect(AllMask, (uint)OutlineMode.TeammateHidden)
{
    /// <summary>Whose line it is, and so its colour.</summary>
    [Flags]
    public enum OutlineMode
    {
        Nothing = 1,
        OutlineMask = 2,
        Enemy = 4,
        Teammate = 8,
        TeammateHidden = 16,
        ItemWhite = 32,
        ItemGreen = 64,
        ItemBlue = 128,
        ItemPurple = 256,
        ItemOrange = 512,
    }

    public const uint AllMask = 1022;

    public OutlineMode Mode { get => (OutlineMode)Mark; set => Mark = (uint)value; }

    protected override void OnRenderersChanged()
    {
        if (!Peer.Current.Headless)
            SmoothNormalBaker.LoadSmoothNormals(m_Renderers);
        base.OnRenderersChanged();
    }
}
