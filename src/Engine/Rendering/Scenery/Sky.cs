namespace LastCamp.Engine;

/// <summary>The sky with its clouds. They are drawn once into a round picture, again only when the sun stands elsewhere.</summary>
sealed class Sky(Painter painter)
{
    RenderTexture? map;
    (V4 Sun, Tier? Tier) drawnFor;

    internal void Prepare(in FrameBlock frame)
    {
        if (map is null || drawnFor != (frame.Sun, painter.Tier))
        {
            drawnFor = (frame.Sun, painter.Tier);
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
