/*
 * Keeps a copy of the OpenGL state that drawing touches, so that repeated settings cost a
 * comparison and not a driver call. Use, Shape and Bind compare object numbers, while Apply
 * compares a whole DrawState and sends only the groups that differ. The copy holds only while
 * changes to these settings pass through here, and Forget must follow each deletion of an object,
 * since numbers are used again.
 */
using Silk.NET.OpenGL;

namespace LastCamp.Engine.Desktop;

/// <summary>Remembers what the driver is set to and passes on only what changes.</summary>
sealed class GlState(GL gl)
{
    /// <summary>The unit for filling pictures; no shader reads from it.</summary>
    const int Workbench = 15;

    /// <summary>
    /// The picture last bound to each unit, by number alone. That is enough because OpenGL fixes a
    /// texture's target when it is first bound.
    /// </summary>
    readonly uint[] bound = new uint[32];
    DrawState now;
    /// <summary>
    /// False until the first Apply, which then sends every group, as the driver's starting values
    /// were never read.
    /// </summary>
    bool known;
    uint program, shape;
    /// <summary>
    /// No unit has number -1, so the first Bind or Open always selects one.
    /// </summary>
    int unit = -1;
    bool clips;

    internal void Use(uint wanted)
    {
        if (program == wanted)
            return;
        program = wanted;
        gl.UseProgram(wanted);
    }

    internal void Shape(uint wanted)
    {
        if (shape == wanted)
            return;
        shape = wanted;
        gl.BindVertexArray(wanted);
    }

    internal void Bind(int place, TextureTarget target, uint picture)
    {
        // This can return with another unit active, so code that goes on to change a picture must
        // use Open.
        if (bound[place] == picture)
            return;
        bound[place] = picture;
        if (unit != place)
            gl.ActiveTexture(TextureUnit.Texture0 + place);
        unit = place;
        gl.BindTexture(target, picture);
    }

    /// <summary>Makes a picture the one that the next calls fill or change.</summary>
    internal void Open(TextureTarget target, uint picture)
    {
        if (unit != Workbench)
            gl.ActiveTexture(TextureUnit.Texture0 + Workbench);
        unit = Workbench;
        // Noting the picture here keeps a later Bind to this unit from trusting an old number.
        bound[Workbench] = picture;
        gl.BindTexture(target, picture);
    }

    /// <summary>
    /// The zeros must also be true in the driver, hence the two calls below; letting go of a
    /// program also lets its deletion finish. The active unit and the DrawState stay, as deleting
    /// objects doesn't alter them.
    /// </summary>
    internal void Forget()
    {
        Array.Clear(bound);
        program = shape = 0;
        gl.UseProgram(0);
        gl.BindVertexArray(0);
    }

    /// <summary>
    /// A width or height of zero or less turns clipping off. The rectangle itself is sent each
    /// time, as only the switch is remembered.
    /// </summary>
    internal void Clip(int x, int y, int width, int height)
    {
        bool wanted = width > 0 && height > 0;
        if (wanted != clips)
            Switch(EnableCap.ScissorTest, wanted);
        clips = wanted;
        if (wanted)
            gl.Scissor(x, y, (uint)width, (uint)height);
    }

    internal void AllowClearing()
    {
        // The rest of the state is kept, so Apply sends only the groups that hold the two masks,
        // or nothing if both were open.
        DrawState s = now with { WriteDepth = true, WriteColor = true };
        Apply(s);
        Clip(0, 0, 0, 0);
    }

    internal void Apply(in DrawState s)
    {
        if (known && s == now)
            return;
        if (!known || s.Cull != now.Cull)
        {
            Switch(EnableCap.CullFace, s.Cull != Engine.Cull.Off);
            gl.CullFace(s.Cull == Engine.Cull.Front ? TriangleFace.Front : TriangleFace.Back);
        }
        // Test and mask form one group because the switch depends on both. With Compare.Off and
        // WriteDepth, the test is on with Always: each pixel passes and its depth is stored.
        if (!known || s.Depth != now.Depth || s.WriteDepth != now.WriteDepth)
        {
            // Without the test, depth is not written either.
            Switch(EnableCap.DepthTest, s.Depth != Compare.Off || s.WriteDepth);
            gl.DepthFunc((DepthFunction)Func(s.Depth));
            gl.DepthMask(s.WriteDepth);
        }
        if (!known || s.WriteColor != now.WriteColor)
            gl.ColorMask(s.WriteColor, s.WriteColor, s.WriteColor, s.WriteColor);
        if (!known || s.Source != now.Source || s.Target != now.Target)
        {
            Switch(EnableCap.Blend, s.Blends);
            // The opacity of the picture itself keeps how much of its light is ambient; what lies over it hides that share.
            gl.BlendFuncSeparate(Factor(s.Source), Factor(s.Target), BlendingFactor.Zero,
                s.Target == Blend.One ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);
        }
        if (!known || s.Stencil != now.Stencil || s.StencilValue != now.StencilValue || s.WriteStencil != now.WriteStencil)
        {
            Switch(EnableCap.StencilTest, s.Stencil != Compare.Off);
            gl.StencilFunc((StencilFunction)Func(s.Stencil), s.StencilValue, 0xFF);
            // The value is replaced only where both the stencil and the depth test pass.
            gl.StencilOp(StencilOp.Keep, StencilOp.Keep, s.WriteStencil ? StencilOp.Replace : StencilOp.Keep);
            gl.StencilMask(0xFF);
        }
        if (!known || s.Push != now.Push)
        {
            // Pushed surfaces get a slightly greater depth, more so when steep. The clamp keeps
            // parts beyond the near and far planes from being cut away.
            Switch(EnableCap.PolygonOffsetFill, s.Push);
            Switch(EnableCap.DepthClamp, s.Push);
            gl.PolygonOffset(1.5f, 2);
        }
        now = s;
        known = true;
    }

    void Switch(EnableCap what, bool on)
    {
        if (on)
            gl.Enable(what);
        else
            gl.Disable(what);
    }

    /// <summary>
    /// Compare.Off falls to Always, which lets everything pass if the test has to be on regardless.
    /// </summary>
    static GLEnum Func(Compare c) => c switch
    {
        Compare.Never => GLEnum.Never,
        Compare.Less => GLEnum.Less,
        Compare.Equal => GLEnum.Equal,
        Compare.LessOrEqual => GLEnum.Lequal,
        Compare.Greater => GLEnum.Greater,
        Compare.NotEqual => GLEnum.Notequal,
        Compare.GreaterOrEqual => GLEnum.Gequal,
        _ => GLEnum.Always,
    };

    static BlendingFactor Factor(Blend b) => b switch
    {
        Blend.Zero => BlendingFactor.Zero,
        Blend.TargetColor => BlendingFactor.DstColor,
        Blend.SourceColor => BlendingFactor.SrcColor,
        Blend.NotTargetColor => BlendingFactor.OneMinusDstColor,
        Blend.SourceAlpha => BlendingFactor.SrcAlpha,
        Blend.NotSourceColor => BlendingFactor.OneMinusSrcColor,
        Blend.TargetAlpha => BlendingFactor.DstAlpha,
        Blend.NotTargetAlpha => BlendingFactor.OneMinusDstAlpha,
        Blend.SourceAlphaLimited => BlendingFactor.SrcAlphaSaturate,
        Blend.NotSourceAlpha => BlendingFactor.OneMinusSrcAlpha,
        _ => BlendingFactor.One,
    };
}
