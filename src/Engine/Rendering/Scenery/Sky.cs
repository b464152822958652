namespace LastCamp.Engine;

/// <summary>The sky with its clouds. They are drawn once into a round picture, again only when sun or clouds stand elsewhere.</summary>
sealed class Sky(Painter painter)
{
    /// <summary>The shader's second pass also knows the sea, which goes on beyond the map.</summary>
    const int Alone = 0, WithSea = 1;

    /// <summary>No map has water so low.</summary>
    const float NoSea = -500;

    RenderTexture? map;
    V2 size;

    /// <summary>The share of the picture's height below which the sea may show.</summary>
    float horizon;

    (V4 Sun, V4 Clouds, int Size) drawnFor;

    internal void Prepare(in FrameBlock frame)
    {
        var wanted = (frame.Sun, frame.Clouds, painter.Tier.SkySize);
        if (map is null || drawnFor != wanted)
        {
            drawnFor = wanted;
            Free();
            map = new RenderTexture(wanted.SkySize, wanted.SkySize, Format.Light) { Name = "sky" };
            painter.Send(frame);
            painter.Fill(map, "Hidden/SkyMap");
        }
        painter.Global(Ids.SkyMap, map);
        (size, horizon) = (new V2(frame.Screen.X, frame.Screen.Y), Horizon(frame));
    }

    /// <summary>A processor works out the sea for every point of a shader that knows it, so it only gets those where there may be some.</summary>
    internal void Draw(bool warmsUp)
    {
        int height = (int)size.Y, above = (int)MathF.Ceiling(horizon * height);
        if (above < height || warmsUp)
            Fill(above, height, Alone);
        if (above > 0 || warmsUp)
            Fill(0, above, WithSea);
        painter.Gpu.Clip(0, 0, 0, 0);
    }

    internal void Free() => map?.DestroyNow();

    void Fill(int from, int to, int pass)
    {
        Shader shader = Shader.Find("Hidden/Sky")!;
        painter.Gpu.Clip(0, from, (int)size.X, to - from);
        painter.Fill(painter.Program(shader, pass: pass), null, shader.State);
    }

    /// <summary>Where rays run level, at the side of the picture that has it higher.</summary>
    static float Horizon(in FrameBlock frame)
    {
        if (frame.GroundSize.W < NoSea || frame.Eye.Y <= frame.GroundSize.W || frame.OwnAir.W > 0)
            return 0;
        return frame.Up.Y > 0.01f ? SimMath.Clamp01(0.5f + (MathF.Abs(frame.Right.Y) - frame.Forward.Y) / frame.Up.Y / 2) : 1;
    }
}
