namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    // Where nobody sees it.
    static readonly V2 OutOfSight = new(0, 9999);

    /// <summary>Places a bar of hit points above the head of its owner, on a canvas.</summary>
    public void SetHpBarPosition(UIRect? canvas, UIRect? bar, float worldOffsetY, float uiOffsetY)
    {
        if (!canvas || !bar || obj is null || CameraManager.Instance?.cam is not { } camera || !camera)
            return;
        V3 seen = camera.ToScreen(obj.nodeTrans.Position + new V3(0, BodyHeight + worldOffsetY, 0));
        V2 place = seen.Z > 0 ? canvas.ToLocal(new V2(seen.X, seen.Y)) : OutOfSight;
        bar.Node.LocalPosition = new V3(place.X, place.Y + uiOffsetY, 0);
    }
}
