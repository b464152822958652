namespace LastCamp.Game.DevTools;

/// <summary>Looks over the shoulder of any fighter in any direction: the views by which the cost of drawing a map is measured.</summary>
public sealed class ViewTour
{
    public ViewTour() => Frame.Append(Phase.PostLateUpdate, Place);

    public static int Fighters => ObjManager.Instance.playerOnList.Count;

    public int Fighter { get; set; }

    /// <summary>Degrees beside the way the fighter faces.</summary>
    public float Turn { get; set; }

    static V3 Shoulder => new(0.45f, 1.7f, -2.4f);

    void Place()
    {
        if (Fighters == 0 || Camera.Main is not { } camera)
            return;
        Node body = ObjManager.Instance.playerOnList[Fighter % Fighters].nodeTrans;
        camera.Node.Euler = new V3(0, body.Euler.Y + Turn, 0);
        camera.Node.Position = body.Position + camera.Node.DirToWorld(Shoulder);
    }
}
