namespace LastCamp.Engine;

/// <summary>The sky with its clouds. They are drawn once into a round picture, again only when sun or clouds stand elsewhere.</summary>
sealed class Sky(Painter painter)
{
    RenderTexture? map;
    (V4 Sun, V4 Clouds, Tier? Tier) drawnFor;

    internal void Prepare(in FrameBlock frame)
    {
        if (map is null || drawnFor != (frame.Sun, frame.Clouds, painter.Tier))
        {
            drawnFor = (frame.Sun, frame.Clouds, painter.Tier);
            Free();
            map = new RenderTexture(painter.Tier.SkySize, painter.Tier.SkySize, Format.Light) { Name = "sky" };
            painter.Send(frame);
            painter.Fill(map, "Hidden/SkyMap");
        }
        painter.Global(Ids.SkyMap, map);
    }

    internal void Draw()
    {
        Shader shader = Shader.Find("Hidden/Sky")!;
        painter.Fill(painter.Program(shader), null, shader.State);
    }

    internal void Free() => map?.DestroyNow();
}
