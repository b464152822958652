namespace LastCamp.Game.Script;

/// <summary>Places signs on maps: the world's x and z become the map's x and y. One call a sign and frame.</summary>
[AutoRegistLua]
public static class LuaMiniMapHelper
{
    public static void SetNodeActive(Node? at, bool active)
    {
        if (at && at.Active != active)
            at.Active = active;
    }

    public static void SetLocalPosition(Node? at, float x, float y) => LuaUtils.SetLocalPosition(at, x, y, 0);

    public static void EqualLocalPosition(Node? left, Node? right)
    {
        if (left && right)
            left.LocalPosition = right.LocalPosition;
    }

    public static void EqualPosition(Node? left, Node? right)
    {
        if (left && right)
            left.Position = right.Position;
    }

    public static void SetUIPosition(Node? ui, Node? world, float scale, float offsetX, float offsetY)
    {
        if (ui && world)
            ui.LocalPosition = new V3(world.Position.X * scale - offsetX, world.Position.Z * scale - offsetY, 0);
    }

    public static void SetUIRotation(Node? ui, Node? world)
    {
        if (ui && world)
            ui.LocalEuler = new V3(0, 0, -world.Euler.Y);
    }

    public static void SetUIRotationIdentity(Node? ui) => LuaUtils.SetRotation(ui, Q.Identity);

    /// <summary>Turns the sign's upper side towards a direction.</summary>
    public static void SetUILookRotation(Node? ui, float x, float y)
    {
        if (ui)
            ui.LocalEuler = new V3(0, 0, SimMath.Atan2(-x, y) * (180 / MathF.PI));
    }

    public static void SetUIRotationByCamera(Node? ui)
    {
        if (Camera is { } camera)
            SetUILookRotation(ui, camera.Forward.X, camera.Forward.Z);
    }

    public static void SetMapDirByCamera(Node? map)
    {
        if (map && Camera is { } camera)
            map.Euler = new V3(0, 0, camera.Euler.Y);
    }

    /// <summary>Moves the map so that an item on it stands where the helper was.</summary>
    public static void SetMapPosition(Node? map, Node? uiItem, Node? helper)
    {
        if (!map || !uiItem || !helper)
            return;
        helper.Position = uiItem.Position;
        map.LocalPosition -= helper.LocalPosition;
    }

    /// <summary>Does nothing; it is kept for scripts that call it.</summary>
    public static void SetLimitPos(Node? map, Node? frame, Node? uiItem, Node? player, float scale, float offsetX, float offsetY) { }

    public static void SetMapCenter(Node? frame, Node? item, Node? map)
    {
        if (!frame || !item || !map)
            return;
        float angle = map.LocalEuler.Z * 0.017453292f, cos = SimMath.Cos(angle), sin = SimMath.Sin(angle);
        V3 i = item.LocalPosition, m = map.LocalPosition, away = m - frame.LocalPosition;
        map.LocalPosition = new V3(cos * i.X - sin * i.Y + away.X + m.X, cos * i.Y + sin * i.X + away.Y + m.Y, away.Z + m.Z);
    }

    public static void SetSizeDelta(UIRect? rect, float width, float height)
    {
        if (rect)
            rect.Size = new V2(width, height);
    }

    public static void SetImageAlpha(Graphic? image, float alpha)
    {
        if (image)
            image.Color = image.Color with { A = alpha };
    }

    /// <summary>Writes how many whole metres a place is away.</summary>
    public static void SetDistance(Text? text, Node? at, float x, float z)
    {
        if (!text || !at)
            return;
        float dx = at.Position.X - x, dz = at.Position.Z - z;
        text.Value = $"{(int)MathF.Sqrt(dx * dx + dz * dz)}m";
    }

    static Node? Camera => CameraManager.Instance?.mainCameraTrans;
}
