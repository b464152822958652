namespace LastCamp.Game.Render;

/// <summary>Draws the shadows of single objects that have one of their own.</summary>
public sealed class ProjectionShadowFeature : Feature
{
    readonly ProjectionShadowPass pass = new();

    static List<ProjectionShadow> projections => Peer.Current.Get<ProjectionShadowList>().All;

    public static void Register(ProjectionShadow? shadow)
    {
        if (shadow && !projections.Contains(shadow))
            projections.Add(shadow);
    }

    public static void Unregister(ProjectionShadow shadow) => projections.Remove(shadow);

    public override void AddPasses(PassQueue queue, Camera camera)
    {
        if (projections.Count > 0 || queue.WarmsUp)
            queue.Add(PassQueue.BeforeTransparent, pass);
    }

    sealed class ProjectionShadowPass : Pass
    {
        public override void Run(PassContext x)
        {
            foreach (ProjectionShadow shadow in projections)
                shadow.Draw(x);
        }
    }

    sealed class ProjectionShadowList
    {
        internal List<ProjectionShadow> All { get; } = [];
    }
}
