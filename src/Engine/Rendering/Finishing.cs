namespace LastCamp.Engine;

/// <summary>Turns the light that a camera has gathered into the picture of the window or of its target.</summary>
sealed class Finishing
{
    readonly List<RenderTexture> halves = [], doubles = [];
    RenderTexture? open, openSoft, plain, rays, done;

    internal void Draw(CameraPicture picture, RenderTexture? target, int width, int height)
    {
        Painter p = picture.Painter;
        Tier tier = picture.Tier;
        RenderTexture source = picture.Color;
        if (tier.Occlusion)
            FindOpenness(picture);
        if (source.Samples > 1 || tier.Occlusion)
        {
            plain = Fit(plain, source.Width, source.Height, "plain");
            p.Global(Ids.Near, tier.Occlusion ? p.Picture(openSoft!) : p.White);
            Pass(p, "Hidden/Resolve", source.Samples > 1 ? 1 : 0, source, plain, new V4(source.Samples, tier.Occlusion ? 1 : 0, 0, 0));
            source = plain;
        }
        V4 sun = SunOnScreen(picture);
        if (tier.BloomLevels > 0)
            Spread(p, source, tier.BloomLevels);
        bool shines = tier.BloomLevels > 4 && sun.Z > 0;
        if (shines)
        {
            rays = Fit(rays, halves[1].Width, halves[1].Height, "rays");
            Pass(p, "Hidden/Soften", 3, halves[1], rays, sun);
            p.Global(Shader.Id("_Shafts"), p.Picture(rays));
        }
        p.Global(Ids.Bloom, tier.BloomLevels > 0 ? p.Picture(doubles[0]) : p.White);
        p.Global(Ids.Source, p.Picture(source));
        p.Global(Ids.Place, new V4(sun.X, sun.Y, shines ? 0.4f * sun.Z : 0, tier.BloomLevels > 0 ? 1 : 0));
        // Where points had one sample only, edges are smoothed afterwards.
        bool stairs = tier.Light && picture.Color.Samples == 1;
        if (stairs)
            done = Fit(done, width, height, "done", Format.Color);
        p.Gpu.Aim(stairs ? p.Picture(done!) : target is null ? null : p.Picture(target), null);
        p.Gpu.Area(0, 0, width, height);
        p.Fill(p.Program(Shader.Find("Hidden/Finish")!), null);
        if (!stairs)
            return;
        p.Global(Ids.Source, p.Picture(done!));
        p.Gpu.Aim(target is null ? null : p.Picture(target), null);
        p.Fill(p.Program(Shader.Find("Hidden/Edges")!), null);
    }

    void FindOpenness(CameraPicture picture)
    {
        Painter p = picture.Painter;
        RenderTexture depth = picture.Depth;
        int w = (depth.Width + 1) / 2, h = (depth.Height + 1) / 2;
        open = Fit(open, w, h, "openness");
        openSoft = Fit(openSoft, w, h, "soft openness");
        p.Global(Ids.Depth, p.Picture(depth));
        Pass(p, "Hidden/Occlusion", depth.Samples > 1 ? 1 : 0, null, open, default);
        Pass(p, "Hidden/Soften", 0, open, openSoft, default);
    }

    // Bright light spreads over ever smaller copies of the picture, which are then joined from the smallest up.
    void Spread(Painter p, RenderTexture source, int levels)
    {
        RenderTexture from = source;
        for (int i = 0; i < levels; i++)
        {
            int w = Math.Max(1, from.Width / 2), h = Math.Max(1, from.Height / 2);
            Keep(halves, i, w, h);
            Keep(doubles, i, w, h);
            Pass(p, "Hidden/Soften", 1, from, halves[i], new V4(i == 0 ? 1 : 0, 0, 0, 0));
            from = halves[i];
        }
        for (int i = levels - 2; i >= 0; i--)
        {
            p.Global(Ids.Second, p.Picture(halves[i]));
            Pass(p, "Hidden/Soften", 2, i == levels - 2 ? halves[i + 1] : doubles[i + 1], doubles[i], new V4(0.72f, 0, 0, 0));
        }
    }

    static V4 SunOnScreen(CameraPicture picture)
    {
        ref FrameBlock f = ref picture.Frame;
        V4 c = f.ToClip.Transform(new V4(picture.Eye + new V3(f.Sun.X, f.Sun.Y, f.Sun.Z) * 1000, 1));
        if (c.W <= 0)
            return default;
        V2 at = new(c.X / c.W * 0.5f + 0.5f, c.Y / c.W * 0.5f + 0.5f);
        // Rays fade as the sun leaves the picture.
        float outside = MathF.Max(MathF.Abs(at.X - 0.5f), MathF.Abs(at.Y - 0.5f)) - 0.5f;
        return new V4(at, SimMath.Clamp01(1 - outside * 1.2f), 0);
    }

    static void Pass(Painter p, string shader, int pass, RenderTexture? from, RenderTexture to, V4 place)
    {
        if (from is not null)
            p.Global(Ids.Source, p.Picture(from));
        p.Global(Ids.Place, place);
        p.Gpu.Aim(p.Picture(to), null);
        p.Gpu.Area(0, 0, to.Width, to.Height);
        p.Fill(p.Program(Shader.Find(shader)!, Variant.None, pass), null);
    }

    static void Keep(List<RenderTexture> all, int i, int width, int height)
    {
        if (i == all.Count)
            all.Add(Fit(null, width, height, "soft light"));
        else
            all[i] = Fit(all[i], width, height, "soft light");
    }

    static RenderTexture Fit(RenderTexture? now, int width, int height, string name, Format format = Format.Light)
    {
        if (now is not null && now.Width == width && now.Height == height)
            return now;
        now?.DestroyNow();
        return new RenderTexture(width, height, format) { Name = name };
    }

    internal void Free()
    {
        foreach (RenderTexture? t in (RenderTexture?[])[.. halves, .. doubles, open, openSoft, plain, rays, done])
            t?.DestroyNow();
        halves.Clear();
        doubles.Clear();
        open = openSoft = plain = rays = done = null;
    }
}
