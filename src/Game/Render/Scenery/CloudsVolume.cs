namespace LastCamp.Game.Render;

/// <summary>Hangs a map's painted clouds at a height of its own. With a material those stay, and others drift before them, on shells round every camera.</summary>
public sealed class CloudsVolume : Component
{
    /// <summary>The height of their middle, and how deep they are. Of shells, it is the radius of the middle one.</summary>
    public float cloudsPosition = 1000, cloudsThickness = 500;

    /// <summary>How many shells there are. Each is drawn by itself, so few are better.</summary>
    public int cloudsSamples = 50;

    /// <summary>One shell with a radius of a metre; usually half a ball.</summary>
    public Mesh? cloudsMesh;

    /// <summary>"Project/Clouds", or another that knows "_cloudsPosition", "_cloudsHeight" and "_cloudsSamples".</summary>
    public Material? cloudsMaterial;

    V2? usual;
    Shells? shells;

    /// <summary>The radius of a shell, by turns outside and inside of the middle one.</summary>
    internal float Radius(int shell)
    {
        float offset = cloudsThickness / cloudsSamples / 5;
        return cloudsPosition + (shell % 2 == 1 ? 1 : -1) * ((shell + 1) / 2) * offset + 0.001f;
    }

    protected override void OnActivate()
    {
        if (cloudsMaterial && !Peer.Current.Headless)
        {
            Peer.Current.Get<Drawing>().Features.Add(shells = new Shells(this, cloudsMesh ??= Dome(), cloudsMaterial!));
            return;
        }
        usual = Look.Clouds;
        Look.Clouds = new V2(cloudsPosition - cloudsThickness / 2, cloudsPosition + cloudsThickness / 2);
    }

    protected override void OnDeactivate()
    {
        if (shells is not null)
            Peer.Current.Get<Drawing>().Features.Remove(shells);
        Look.Clouds = usual ?? Look.Clouds;
        (shells, usual) = (null, null);
    }

    static Mesh Dome()
    {
        const int Around = 32, Up = 8;
        var dome = new Mesh { Name = "clouds", Vertices = new V3[(Around + 1) * (Up + 1)] };
        List<int> triangles = [];
        for (int i = 0; i < dome.Vertices.Length; i++)
        {
            (int up, int around) = Math.DivRem(i, Around + 1);
            (float sin, float cos) = MathF.SinCos(around * MathF.Tau / Around);
            (float height, float width) = MathF.SinCos(up * MathF.PI / 2 / Up);
            dome.Vertices[i] = new V3(cos * width, height, sin * width);
            if (up < Up && around < Around)
                triangles.AddRange([i, i + 1, i + Around + 1, i + 1, i + Around + 2, i + Around + 1]);
        }
        dome.SetTriangles(0, [.. triangles]);
        return dome;
    }

    sealed class Shells(CloudsVolume clouds, Mesh mesh, Material material) : Feature
    {
        /// <summary>Behind all that is solid and before outlines, which have no depth in the sky.</summary>
        const int AfterSky = 250;

        readonly ShellsPass pass = new(clouds, mesh, material);

        public override void AddPasses(PassQueue queue, Camera camera) => queue.Add(AfterSky, pass);
    }

    sealed class ShellsPass(CloudsVolume clouds, Mesh mesh, Material material) : Pass
    {
        static readonly int CloudsPositionID = Shader.Id("_cloudsPosition"), CloudsHeightID = Shader.Id("_cloudsHeight"), CloudsSamplesID = Shader.Id("_cloudsSamples");

        public override void Run(PassContext x)
        {
            x.Global(CloudsPositionID, new V4(clouds.cloudsPosition));
            x.Global(CloudsHeightID, new V4(clouds.cloudsThickness));
            x.Global(CloudsSamplesID, new V4(clouds.cloudsSamples));
            V3 eye = x.Camera.Node.Position;
            for (int shell = 0; shell < clouds.cloudsSamples; shell++)
                x.Draw(mesh, M4.Place(eye, Q.Identity, new V3(clouds.Radius(shell))), material);
        }
    }
}
