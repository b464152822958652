namespace LastCamp.Engine;

/// <summary>The sky with its clouds. They are drawn once into a round picture, again only when the sun stands elsewhere.</summary>
sealed class Sky
{
    RenderTexture? map;
    V4 sun;
    int size;

    internal void Prepare(CameraPicture picture)
    {
        Painter painter = picture.Painter;
        if (map is not null && size == picture.Tier.SkySize && sun == picture.Frame.Sun)
        {
            painter.Global(Ids.SkyMap, map);
            return;
        }
        map?.DestroyNow();
        size = picture.Tier.SkySize;
        sun = picture.Frame.Sun;
        map = new RenderTexture(size, size, Format.Light) { Name = "sky" };
        picture.SendFrame();
        painter.Gpu.Aim(painter.Picture(map), null);
        painter.Gpu.Area(0, 0, size, size);
        painter.Fill(painter.Program(Shader.Find("Hidden/SkyMap")!), null);
        painter.Global(Ids.SkyMap, map);
    }

    internal void Draw(CameraPicture picture)
    {
        Shader shader = Shader.Find("Hidden/Sky")!;
        picture.Painter.Fill(picture.Painter.Program(shader), null, shader.State);
    }

    internal void Free() => map?.DestroyNow();
}
