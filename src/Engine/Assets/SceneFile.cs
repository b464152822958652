namespace LastCamp.Engine;

/// <summary>An authored scene: a list of root nodes.</summary>
public sealed class SceneFile : Asset
{
    readonly SourceValue source;
    readonly AssetStore? near;

    internal SceneFile(SourceValue source, AssetStore? near)
    {
        this.source = source;
        this.near = near;
    }

    /// <summary>Makes all nodes as roots of a scene. A scene is seldom loaded twice, so no plan is kept.</summary>
    internal void Fill(Scene scene)
    {
        if (source.Items is null)
            source.Complain($"a scene is a list of nodes, not a {source.Kind}");
        new TreePlan(source.Items ?? [], "Node", near, scene.Name).Copy(parent: null, scene);
    }
}
