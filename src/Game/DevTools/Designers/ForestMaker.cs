namespace LastCamp.Game.DevTools;

/// <summary>Grows a wood on test ground, in rows that are shifted like the cells of a honeycomb.</summary>
public sealed class ForestMaker : Component
{
    /// <summary>How far rows stand apart, in radii.</summary>
    const float Row = 1.866f;

    public Template? m_treePrefab;
    public int m_amount;
    public Node? m_ground;
    public float m_radiusDistance = 1;

    protected override void OnStart()
    {
        if (m_treePrefab is null)
            return;
        m_ground?.LocalScale = new V3(m_amount * 10, 1, m_amount * 5 * Row);
        int half = m_amount / 2;
        for (int i = -half; i <= half; i++)
        {
            for (int j = -half; j <= half; j++)
            {
                if (Chance.Range(0, 1) <= 0.5f)
                    Plant(i, j);
            }
        }
    }

    void Plant(int i, int j)
    {
        // Every second row is shifted by half a step.
        float across = i + j / 2f - (j < 0 ? j - 1 : j) / 2;
        Node tree = m_treePrefab!.Copy(Node);
        tree.Position = new V3(across * 2 * m_radiusDistance, 0, j * Row * m_radiusDistance);
        tree.LocalScale = V3.One * Chance.Range(1, 1.5f);
        tree.Euler = new V3(Chance.Range(-10, 10), Chance.Range(-180, 180), Chance.Range(-10, 10));
    }
}
