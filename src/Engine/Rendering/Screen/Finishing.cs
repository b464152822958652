namespace LastCamp.Engine;

/// <summary>Turns the light that a camera has gathered into the colours of the window or of its target.</summary>
sealed class Finishing(Painter painter, Sheets sheets, Stages stages)
{
    readonly Glare glare = new(painter, sheets);

    internal void Draw(Camera camera, in FrameBlock frame, RenderTexture color, RenderTexture depth, RenderTexture? into, bool mixes, bool warmsUp)
    {
        Tier tier = painter.Tier;
        bool effects = camera.PostProcessing || warmsUp, occludes = effects && tier.Occlusion, blurs = (effects && camera.Focus > 0) || warmsUp;

        stages.Begin("occlusion");
        if (occludes || blurs)
            Measure(painter, sheets, depth);
        if (occludes)
            FindOcclusion(color.Size);
        RenderTexture light = occludes || color.Samples > 1 ? Resolve(color, occludes) : color;
        // The lowest tier's way to the window is soft enough.
        if (tier.Light && (mixes || warmsUp))
            light = Mix(light);

        stages.Begin("finish");
        if (blurs)
            light = BlurDistance(light);
        V4 glow = glare.Draw(light, frame, warmsUp);
        // Where points had one sample only, edges are smoothed afterwards. The lowest tier does it on its way to the window.
        bool hasStairs = tier.Light && color.Samples == 1;
        RenderTexture? graded = hasStairs ? sheets.Get("graded", camera.Size, Format.Color) : into;
        if (warmsUp)
            painter.Fill(graded, "Hidden/Finish", light, frame.IsMoody ? 0 : 1, glow);
        painter.Fill(graded, "Hidden/Finish", light, frame.IsMoody ? 1 : 0, glow);
        if (hasStairs)
            painter.Fill(into, "Hidden/Edges", graded);
    }

    /// <summary>Tells shaders how far away each point lies.</summary>
    internal static void Measure(Painter painter, Sheets sheets, RenderTexture depth)
    {
        RenderTexture metres = sheets.Get("metres", depth.Size, Format.Number);
        painter.Fill(metres, "Hidden/Metres", depth, PassFor(depth), new V4(depth.Samples));
        painter.Global(Ids.Metres, metres);
    }

    void FindOcclusion(V2 size)
    {
        V2 half = (size + V2.One) / 2;
        RenderTexture rough = sheets.Get("rough occlusion", half), smooth = sheets.Get("occlusion", half);
        painter.Fill(rough, "Hidden/Occlusion");
        painter.Fill(smooth, "Hidden/Occlusion", rough, pass: 1);
        painter.Global(Ids.Occlusion, smooth);
    }

    RenderTexture Resolve(RenderTexture color, bool occludes)
    {
        RenderTexture resolved = sheets.Get("resolved", color.Size);
        painter.Fill(resolved, "Hidden/Resolve", color, PassFor(color), new V4(color.Samples, occludes ? 1 : 0, 0, 0));
        return resolved;
    }

    RenderTexture Mix(RenderTexture dotted)
    {
        RenderTexture mixed = sheets.Get("mixed", dotted.Size, dotted.Format);
        painter.Fill(mixed, "Hidden/Mixture", dotted);
        return mixed;
    }

    RenderTexture BlurDistance(RenderTexture sharp)
    {
        RenderTexture far = sheets.Get("far", sharp.Size / 2, sharp.Format), soft = sheets.Get("soft far", sharp.Size / 2, sharp.Format);
        RenderTexture focused = sheets.Get("focused", sharp.Size, sharp.Format);
        painter.Fill(far, "Hidden/Focus", sharp, pass: 0);
        painter.Fill(soft, "Hidden/Focus", far, pass: 1);
        painter.Global(Ids.Second, soft);
        painter.Fill(focused, "Hidden/Focus", sharp, pass: 2);
        return focused;
    }

    /// <summary>Shaders that read a camera's own pictures have a second pass for those with several samples.</summary>
    static int PassFor(RenderTexture source) => source.Samples > 1 ? 1 : 0;
}
