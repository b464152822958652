namespace LastCamp.Game.Ui;

/// <summary>Draws the safe zone's circle on a map: a picture whose material follows its rectangle.</summary>
[AutoRegistLua]
public sealed class UIPoisonCircle : UIComponent
{
    static readonly int Params = Shader.Id("_Params1"), Radius = Shader.Id("_Radius");

    public V2 m_CenterOffset;
    public float m_Radius;

    Material? m_Material;
    Graphic? m_Graphic;

    public V2 CenterOffset
    {
        get => m_CenterOffset;
        set
        {
            m_CenterOffset = value;
            Rebuild();
        }
    }

    public float Raidus
    {
        get => m_Radius;
        set
        {
            m_Radius = value;
            Rebuild();
        }
    }

    public void SetParameters(V2 centerOffset, float radius)
    {
        (m_CenterOffset, m_Radius) = (centerOffset, radius);
        Rebuild();
    }

    protected override void OnCreate() => m_Graphic = Node.Get<Graphic>();

    protected override void OnActivate()
    {
        base.OnActivate();
        Rebuild();
    }

    protected override void OnResized() => Rebuild();

    protected override void OnDispose()
    {
        if (m_Graphic)
            m_Graphic.Material = null;
        m_Material = null;
    }

    void Rebuild()
    {
        if (!m_Graphic)
            return;
        m_Material ??= new Material(Shader.Find("Project/UI/Poison Circle"));
        V2 size = Rect.Extent, pivot = Rect.Pivot;
        m_Material.Set(Params, new V4(size.X, size.Y, m_CenterOffset.X + size.X * pivot.X, m_CenterOffset.Y + size.Y * pivot.Y));
        m_Material.Set(Radius, m_Radius);
        m_Graphic.Material = m_Material;
    }
}
