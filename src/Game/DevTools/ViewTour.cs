namespace LastCamp.Game.DevTools;

/// <summary>Looks over the shoulder of any fighter in any direction: the views by which the cost of drawing a map is measured. Where nobody fights, it looks round on the spot.</summary>
public sealed class ViewTour
{
    public ViewTour() => Frame.Append(Phase.PostLateUpdate, Place);

    /// <summary>How many ways it looks where nobody fights.</summary>
    const int Ways = 10;

    public static int Fighters => BattleManager.Instance is { LogicStarted: true } ? ObjManager.Instance.playerOnList.Count : 0;

    /// <summary>How many views there are: one a fighter.</summary>
    public static int Views => Fighters > 0 ? Fighters : Ways;

    public int Fighter { get; set; }

    /// <summary>Degrees beside the way the fighter faces.</summary>
    public float Turn { get; set; }

    static V3 Shoulder => new(0.45f, 1.7f, -2.4f);

    void Place()
    {
        if (Camera.Main is not { } camera)
            return;
        if (Fighters == 0)
        {
            camera.Node.Euler = new V3(0, Fighter * 360f / Ways + Turn, 0);
            return;
        }
        Node body = ObjManager.Instance.playerOnList[Fighter % Fighters].nodeTrans;
        camera.Node.Euler = new V3(0, body.Euler.Y + Turn, 0);
        camera.Node.Position = body.Position + camera.Node.DirToWorld(Shoulder);
    }
}
