namespace LastCamp.Game.Render;

/// <summary>Draws a band behind a moving node, always as broad as the camera sees it: smoke of the air ship, light of a sword.</summary>
public sealed class RibbonTrail : Component
{
    public enum Alignment
    {
        View = 0,
    }

    struct Point
    {
        internal V3 position;
        internal float time, uvY;
    }

    public Alignment alignment;

    /// <summary>How every point drifts, in metres a second.</summary>
    public V3 speed = new(0, 1, 0);

    /// <summary>How long a point lasts, in seconds.</summary>
    public float duration;

    public float minVertexDistance = 0.1f;

    /// <summary>To each side of the middle.</summary>
    public float width = 1;

    public List<Material> materials = [];

    readonly List<Point> nodes = [];
    readonly Mesh mesh = new() { Name = nameof(RibbonTrail) };
    V3[] corners = [];
    V2[] uv = [];

    protected override void OnActivate()
    {
        nodes.Add(new Point { position = Node.Position });
        Camera.Begin += Show;
    }

    protected override void OnDeactivate()
    {
        nodes.Clear();
        Camera.Begin -= Show;
    }

    protected override void OnDispose() => mesh.DestroyNow();

    protected override void Tick()
    {
        float dt = Time.Delta;
        int kept = 0;
        for (int i = 0; i < nodes.Count; i++)
        {
            Point p = nodes[i];
            p.position += speed * dt;
            p.time += dt;
            if (p.time <= duration)
                nodes[kept++] = p;
        }
        nodes.RemoveRange(kept, nodes.Count - kept);
        V3 now = Node.Position;
        if (kept > 0 && SimMath.DistanceSquared(now, nodes[^1].position) < minVertexDistance * minVertexDistance)
            return;
        nodes.Add(new Point { position = now, uvY = kept == 0 ? 0 : nodes[^1].uvY + nodes[^1].position.Y - now.Y });
    }

    void Show(Camera camera)
    {
        if (materials.Count == 0 || nodes.Count == 0)
            return;
        Build(camera.Node.Rotation * new V3(width, 0, 0));
        foreach (Material material in materials)
            Peer.Current.Get<Drawing>().Once(camera, mesh, M4.Identity, material, Node.Layer);
    }

    void Build(V3 side)
    {
        int pairs = nodes.Count + 1;
        if (corners.Length < pairs * 2)
            Grow(pairs);
        V3 now = Node.Position;
        float last = nodes[^1].uvY + nodes[^1].position.Y - now.Y;
        // Pairs that are not needed lie on the head, where they cover nothing.
        for (int i = 0; i < corners.Length / 2; i++)
        {
            bool head = i >= nodes.Count;
            V3 at = head ? now : nodes[i].position;
            float v = head ? last : nodes[i].uvY;
            corners[i * 2] = at - side;
            corners[i * 2 + 1] = at + side;
            uv[i * 2] = new V2(0, v);
            uv[i * 2 + 1] = new V2(1, v);
        }
        mesh.Touch();
    }

    void Grow(int pairs)
    {
        pairs = (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)pairs);
        corners = new V3[pairs * 2];
        uv = new V2[pairs * 2];
        var triangles = new int[(pairs - 1) * 6];
        for (int i = 0; i < pairs - 1; i++)
        {
            int t = i * 6, c = i * 2;
            (triangles[t], triangles[t + 1], triangles[t + 2]) = (c, c + 1, c + 2);
            (triangles[t + 3], triangles[t + 4], triangles[t + 5]) = (c + 1, c + 3, c + 2);
        }
        mesh.Vertices = corners;
        mesh.SetUV(0, uv);
        mesh.SetTriangles(0, triangles);
    }
}
