namespace LastCamp.Engine;

/// <summary>Changes the triangles of the widgets on its node after they are built.</summary>
public abstract class MeshEffect : UIComponent
{
    public abstract void Modify(MeshSink shape);

    /// <summary>Shows changed settings.</summary>
    public void Changed() => Node?.Get<Graphic>()?.Changed();

    protected override void OnActivate() => Changed();
    protected override void OnDeactivate() => Changed();
}
