namespace LastCamp.Game.Ui;

/// <summary>Meets only the foremost widget, and nothing while a drag runs or the canvas is out of sight.</summary>
public sealed class OptimizedGraphicRaycaster : Raycaster
{
    V3 mLastCheckPostion;

    public Camera? m_CachedCamera;
    public bool _IsOutScreen;

    /// <summary>The canvas lies outside the camera's picture; looked at again when it has moved.</summary>
    public bool IsOutScreen
    {
        get
        {
            if (Node.Position == mLastCheckPostion)
                return _IsOutScreen;
            mLastCheckPostion = Node.Position;
            if (m_CachedCamera ??= Node.Get<Canvas>()?.Camera)
            {
                V3 seen = m_CachedCamera!.ToScreen(mLastCheckPostion);
                V2 size = Engine.App.ScreenSize;
                _IsOutScreen = seen.X < 0 || seen.Y < 0 || seen.X > size.X || seen.Y > size.Y;
            }
            return _IsOutScreen;
        }
    }

    public override void Hit(PointerEvent e, List<UIHit> into)
    {
        if (e.Dragging || IsOutScreen || Node.Get<Canvas>() is not { } canvas)
            return;
        int before = into.Count;
        HitAll(canvas, e, into);
        if (into.Count > before + 1)
            into.RemoveRange(before + 1, into.Count - before - 1);
    }
}
