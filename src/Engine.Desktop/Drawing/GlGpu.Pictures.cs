using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastCamp.Engine.Desktop;

public sealed unsafe partial class GlGpu
{
    readonly record struct Aimed(uint Color, uint Depth, int Layer, int Level);

    readonly Dictionary<Aimed, uint> targets = [];
    readonly float sharpness = 1;

    public GpuPicture Picture(string name, in PictureForm form)
    {
        var picture = new GpuPicture(name, form) { Handle = gl.GenTexture() };
        TextureTarget target = TargetOf(form);
        state.Open(target, picture.Handle);
        (InternalFormat inner, PixelFormat order, PixelType type) = Kind(form.Kind);
        uint width = (uint)form.Width, height = (uint)form.Height;
        if (target == TextureTarget.Texture2DMultisample)
        {
            gl.TexImage2DMultisample(target, (uint)form.Samples, inner, width, height, true);
            return picture;
        }
        if (target == TextureTarget.Texture2DArray)
            gl.TexImage3D(target, 0, inner, width, height, (uint)form.Layers, 0, order, type, null);
        else
            gl.TexImage2D(target, 0, inner, width, height, 0, order, type, null);
        bool hard = form.Sampling == Sampling.Pixels, tiled = form.Sampling == Sampling.Tiled;
        GLEnum far = form.Mips ? hard ? GLEnum.NearestMipmapNearest : InSoftware ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear : hard ? GLEnum.Nearest : GLEnum.Linear;
        gl.TexParameter(target, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(target, TextureParameterName.TextureMagFilter, (int)(hard ? GLEnum.Nearest : GLEnum.Linear));
        gl.TexParameter(target, TextureParameterName.TextureWrapS, (int)(tiled ? GLEnum.Repeat : GLEnum.ClampToEdge));
        gl.TexParameter(target, TextureParameterName.TextureWrapT, (int)(tiled ? GLEnum.Repeat : GLEnum.ClampToEdge));
        if (!form.Mips)
            gl.TexParameter(target, TextureParameterName.TextureMaxLevel, 0);
        else if (sharpness > 1)
            gl.TexParameter(target, (TextureParameterName)GLEnum.TextureMaxAnisotropy, sharpness);
        if (form.Kind == PictureKind.Shadow)
        {
            gl.TexParameter(target, TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
            gl.TexParameter(target, TextureParameterName.TextureCompareFunc, (int)GLEnum.Lequal);
        }
        if (form.Mips)
            gl.GenerateMipmap(target);
        return picture;
    }

    public void Fill(GpuPicture picture, int x, int y, int width, int height, ReadOnlySpan<byte> data)
    {
        state.Open(TextureTarget.Texture2D, picture.Handle);
        (_, PixelFormat order, PixelType type) = Kind(picture.Form.Kind);
        fixed (byte* p = data)
            gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, y, (uint)width, (uint)height, order, type, p);
    }

    public void Mips(GpuPicture picture)
    {
        state.Open(TargetOf(picture.Form), picture.Handle);
        gl.GenerateMipmap(TargetOf(picture.Form));
    }

    public void Show(GpuPicture picture, int first, int last)
    {
        state.Open(TextureTarget.Texture2D, picture.Handle);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBaseLevel, first);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, last);
    }

    public void Blunt(GpuPicture picture, float bias)
    {
        state.Open(TextureTarget.Texture2D, picture.Handle);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureLodBias, bias);
    }

    public void Aim(GpuPicture? color, GpuPicture? depth, int layer = 0, int level = 0) =>
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target(color, depth, layer, level));

    public void Copy(GpuPicture? from, GpuPicture? to, bool depth = false)
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, depth ? Target(null, from, 0, 0) : Target(from, null, 0, 0));
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, depth ? Target(null, to, 0, 0) : Target(to, null, 0, 0));
        PictureForm a = from?.Form ?? to!.Form, b = to?.Form ?? a;
        state.Clip(0, 0, 0, 0);
        bool same = a.Width == b.Width && a.Height == b.Height;
        gl.BlitFramebuffer(0, 0, a.Width, a.Height, 0, 0, b.Width, b.Height,
            depth ? ClearBufferMask.DepthBufferBit : ClearBufferMask.ColorBufferBit, same || depth ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    public void Read(GpuPicture? from, int width, int height, Span<Rgba> into)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Target(from, null, 0, 0));
        fixed (byte* p = MemoryMarshal.AsBytes(into))
            gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, p);
    }

    uint Target(GpuPicture? color, GpuPicture? depth, int layer, int level)
    {
        if (color is null && depth is null)
            return 0;
        var key = new Aimed(color?.Handle ?? 0, depth?.Handle ?? 0, layer, level);
        if (targets.TryGetValue(key, out uint known))
            return known;
        uint made = targets[key] = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, made);
        if (color is not null)
            Attach(FramebufferAttachment.ColorAttachment0, color, layer, level);
        else
            gl.DrawBuffer(DrawBufferMode.None);
        if (depth is not null)
            Attach(depth.Form.Kind == PictureKind.Depth ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment, depth, layer, 0);
        GLEnum status = gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (status != GLEnum.FramebufferComplete)
            Log.Write(Level.Error, $"The graphics driver can't draw into {color?.Name} with {depth?.Name}: {status}");
        return made;
    }

    void Attach(FramebufferAttachment place, GpuPicture picture, int layer, int level)
    {
        TextureTarget target = TargetOf(picture.Form);
        if (target == TextureTarget.Texture2DArray)
            gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, place, picture.Handle, level, layer);
        else
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, target, picture.Handle, level);
    }

    void ForgetTargets(GpuPicture picture)
    {
        foreach ((Aimed key, uint target) in targets.ToArray())
        {
            if (key.Color != picture.Handle && key.Depth != picture.Handle)
                continue;
            gl.DeleteFramebuffer(target);
            targets.Remove(key);
        }
    }

    static TextureTarget TargetOf(in PictureForm form) =>
        form.Samples > 1 ? TextureTarget.Texture2DMultisample : form.Kind == PictureKind.Shadow ? TextureTarget.Texture2DArray : TextureTarget.Texture2D;

    static (InternalFormat Inner, PixelFormat Order, PixelType Type) Kind(PictureKind kind) => kind switch
    {
        PictureKind.Light => (InternalFormat.Rgba16f, PixelFormat.Rgba, PixelType.HalfFloat),
        PictureKind.Number => (InternalFormat.R32f, PixelFormat.Red, PixelType.Float),
        PictureKind.Numbers => (InternalFormat.Rgba32f, PixelFormat.Rgba, PixelType.Float),
        PictureKind.Byte => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
        PictureKind.Height => (InternalFormat.R16, PixelFormat.Red, PixelType.UnsignedShort),
        PictureKind.Depth => (InternalFormat.Depth24Stencil8, PixelFormat.DepthStencil, PixelType.UnsignedInt248),
        PictureKind.Shadow => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        _ => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
    };
}
