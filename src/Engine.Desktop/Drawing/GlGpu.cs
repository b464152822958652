/*
 * Carries out the engine's drawing orders with OpenGL: it makes and fills buffers, describes
 * vertex layouts, sets uniforms and issues draws. Program, vertex array, texture and fixed state
 * go through the shared GlState, which skips what is already set, so changing them directly on gl
 * would make its memory wrong. Shape records a layout once, and Draw then needs only to select it.
 * Drivers older than 4.2 can't start at a chosen instance, and there Draw moves the instance
 * pointers instead.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace LastCamp.Engine.Desktop;

/// <summary>Draws with OpenGL 4.1, the newest that every desktop has.</summary>
public sealed unsafe partial class GlGpu : IGpu
{
    /// <summary>
    /// Instance data takes attributes 8 to 11, past the places 0 to 6 that the corner layouts use.
    /// </summary>
    const uint InstancePlace = 8;

    readonly GL gl;
    readonly GlState state;
    /// <summary>
    /// A vertex array without attributes. The core profile refuses to draw with none bound, so
    /// calls without a shape use this one.
    /// </summary>
    readonly uint empty;
    /// <summary>
    /// True from 4.2 on, where a draw call can itself name its first instance.
    /// </summary>
    readonly bool startsAtAnyCopy;

    /// <summary>The window's context must be current on this thread.</summary>
    public GlGpu(Func<string, nint> find)
    {
        gl = GL.GetApi(find);
        state = new GlState(gl);
        Device = $"{gl.GetStringS(StringName.Renderer)}, OpenGL {gl.GetStringS(StringName.Version)}";
        InSoftware = Device.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase) || Device.Contains("softpipe", StringComparison.OrdinalIgnoreCase);
        int major = gl.GetInteger(GetPName.MajorVersion), minor = gl.GetInteger(GetPName.MinorVersion);
        var version = new Version(major, minor);
        startsAtAnyCopy = version >= new Version(4, 2);
        HasCompute = version >= new Version(4, 3);
        // Anisotropic filtering is capped at 8 even if the driver offers more, and is not asked
        // for where the processor does the drawing.
        if (!InSoftware && gl.IsExtensionPresent("GL_EXT_texture_filter_anisotropic"))
            sharpness = Math.Min(8, gl.GetFloat((GetPName)GLEnum.MaxTextureMaxAnisotropy));
        empty = gl.GenVertexArray();
        gl.Enable(EnableCap.TextureCubeMapSeamless);
        // Clockwise triangles face the viewer. The culling in GlState.Apply takes front and back
        // from this.
        gl.FrontFace(FrontFaceDirection.CW);
        // Rows of pixels lie without gaps. With OpenGL's usual alignment of 4, a row of 3 one-byte
        // pixels would be taken for 4 bytes and the picture would slant.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    public string Device { get; }
    public bool InSoftware { get; }
    public bool HasCompute { get; }

    public GpuBuffer Buffer(string name, BufferUse use) => new(name, use) { Handle = gl.GenBuffer() };

    public void Fill(GpuBuffer buffer, ReadOnlySpan<byte> data)
    {
        // Element buffers belong to vertex arrays, so every kind is filled through the plain target.
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, buffer.Handle);
        // This must be read before Size changes below: a buffer that already has a size is being
        // filled again, and so counts as one that changes often.
        bool often = buffer.Size > 0 || buffer.Use == BufferUse.Block;
        // The first fill takes exactly what it needs, a later one half as much again. At 1000
        // bytes, 1200 new ones make it 1800, and the next small growth fits. It shrinks only when
        // far too large: 10000 bytes for 1000 of data is over 1000 * 4 + 4096 = 8096, so it
        // becomes 1500.
        if (buffer.Size < data.Length || buffer.Size > data.Length * 4 + 4096)
            buffer.Size = buffer.Size > 0 ? data.Length + data.Length / 2 : data.Length;
        // New storage each time: what was ordered before keeps the old one, and nobody waits.
        gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)buffer.Size, null, often ? BufferUsageARB.StreamDraw : BufferUsageARB.StaticDraw);
        gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, 0, data);
    }

    /// <summary>
    /// The vertex array remembers the element buffer and, for each attribute, the buffer that was
    /// bound when its pointer was set. It must therefore be bound before everything else here.
    /// </summary>
    public GpuShape Shape(string name, CornerForm form, GpuBuffer? corners, GpuBuffer? triangles, GpuBuffer? instances, bool small = false)
    {
        var shape = new GpuShape(name) { Handle = gl.GenVertexArray(), Triangles = triangles, Instances = instances, Short = small };
        state.Shape(shape.Handle);
        if (corners is not null)
        {
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners.Handle);
            if (form == CornerForm.Model)
                LayOutModel();
            else
                LayOutFlat();
        }
        if (triangles is not null)
            gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, triangles.Handle);
        if (instances is not null)
        {
            for (uint i = 0; i < 4; i++)
            {
                gl.EnableVertexAttribArray(InstancePlace + i);
                // A divisor of 1 moves these attributes on once per instance instead of once per
                // corner.
                gl.VertexAttribDivisor(InstancePlace + i, 1);
            }
            PointAtCopy(instances, 0);
        }
        return shape;
    }

    /// <summary>
    /// Sets the four V4 columns of instance data to begin at the given copy. It changes the vertex
    /// array that is bound, so the shape must be selected first.
    /// </summary>
    void PointAtCopy(GpuBuffer instances, int first)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, instances.Handle);
        for (uint i = 0; i < 4; i++)
            gl.VertexAttribPointer(InstancePlace + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(ModelInstance), (void*)(first * sizeof(ModelInstance) + i * sizeof(V4)));
    }

    /// <summary>
    /// The places and types must match the inputs of the model shaders. Offsets come from the
    /// marshalled layout and the stride from the managed one, so ModelCorner must be laid out the
    /// same in both.
    /// </summary>
    void LayOutModel()
    {
        uint size = (uint)Unsafe.SizeOf<ModelCorner>();
        Corner(0, 3, VertexAttribPointerType.Float, false, size, nameof(ModelCorner.Position));
        // This packed format is always given as 4 parts, and as a signed one it is scaled to -1 to
        // 1.
        Corner(1, 4, VertexAttribPointerType.Int2101010Rev, true, size, nameof(ModelCorner.Normal));
        Corner(2, 4, VertexAttribPointerType.UnsignedByte, true, size, nameof(ModelCorner.Color));
        Corner(3, 4, VertexAttribPointerType.UnsignedByte, true, size, nameof(ModelCorner.Finish));
        // Two halves are read from U on, so its partner must follow it directly in the struct. The
        // same goes for the two bytes from Smooth on.
        Corner(4, 2, VertexAttribPointerType.HalfFloat, false, size, nameof(ModelCorner.U));
        Corner(6, 2, VertexAttribPointerType.UnsignedByte, true, size, nameof(ModelCorner.Smooth));
        gl.EnableVertexAttribArray(5);
        gl.VertexAttribIPointer(5, 4, VertexAttribIType.UnsignedByte, size, (void*)Marshal.OffsetOf<ModelCorner>(nameof(ModelCorner.Bones)));
    }

    void Corner(uint place, int count, VertexAttribPointerType type, bool unit, uint size, string field)
    {
        gl.EnableVertexAttribArray(place);
        gl.VertexAttribPointer(place, count, type, unit, size, (void*)Marshal.OffsetOf<ModelCorner>(field));
    }

    /// <summary>
    /// The offsets are written out by hand: two floats fill bytes 0 to 7, two more 8 to 15, four
    /// color bytes 16 to 19, and the last two floats begin at 20. A change to FlatVertex must be
    /// repeated here.
    /// </summary>
    void LayOutFlat()
    {
        uint size = (uint)Unsafe.SizeOf<FlatVertex>();
        for (uint i = 0; i < 4; i++)
            gl.EnableVertexAttribArray(i);
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, size, (void*)20);
    }

    public void Free(GpuThing thing)
    {
        switch (thing)
        {
            case GpuBuffer b:
                gl.DeleteBuffer(b.Handle);
                break;
            case GpuShape s:
                gl.DeleteVertexArray(s.Handle);
                break;
            case GpuPicture p:
                // Targets that draw into this picture are dealt with while its handle is still
                // valid.
                ForgetTargets(p);
                gl.DeleteTexture(p.Handle);
                break;
            case GpuProgram p:
                gl.DeleteProgram(p.Handle);
                break;
        }
        // The driver may give the numbers to others.
        state.Forget();
        thing.Handle = 0;
    }

    /// <summary>
    /// The place is the digit that ends the block's name in the shader: a buffer at place 0 feeds
    /// "Frame0".
    /// </summary>
    public void Block(int place, GpuBuffer buffer) => gl.BindBufferBase(BufferTargetARB.UniformBuffer, (uint)place, buffer.Handle);

    public void Bind(int unit, GpuPicture picture) => state.Bind(unit, TargetOf(picture.Form), picture.Handle);

    /// <summary>
    /// The numbers must fill the whole value, as the driver reads Count elements from the pointer
    /// unchecked: a V3 array of 4 takes 12 floats.
    /// </summary>
    public void Set(GpuProgram program, GpuValue value, ReadOnlySpan<float> numbers)
    {
        state.Use(program.Handle);
        fixed (float* n = numbers)
        {
            uint count = (uint)value.Count;
            switch (value.Kind)
            {
                case GpuKind.Number:
                    gl.Uniform1(value.Place, count, n);
                    break;
                case GpuKind.Whole:
                    // The cast drops the fraction, so 2.9 arrives as 2.
                    gl.Uniform1(value.Place, (int)numbers[0]);
                    break;
                case GpuKind.V2:
                    gl.Uniform2(value.Place, count, n);
                    break;
                case GpuKind.V3:
                    gl.Uniform3(value.Place, count, n);
                    break;
                case GpuKind.V4:
                    gl.Uniform4(value.Place, count, n);
                    break;
                case GpuKind.M4:
                    gl.UniformMatrix4(value.Place, count, false, n);
                    break;
            }
        }
    }

    /// <summary>
    /// A call without a program draws nothing, so a null from Build costs only the things that use
    /// that shader. The shape must be selected before its pointers move and before the draw.
    /// </summary>
    public void Draw(in DrawCall call)
    {
        if (call.Program is not { } program || call.Count <= 0 || call.Instances <= 0)
            return;
        state.Use(program.Handle);
        state.Apply(call.State);
        state.Shape(call.Shape?.Handle ?? empty);
        // Drivers compile anew for a shape whose pointers keep moving, so they only move where there is no other way.
        if (!startsAtAnyCopy && call.Shape?.Instances is { } instances)
            PointAtCopy(instances, call.FirstInstance);
        if (call.Shape is { Triangles: not null } shape)
            DrawTriangles(call, shape.Short);
        else if (startsAtAnyCopy)
            gl.DrawArraysInstancedBaseInstance(PrimitiveType.Triangles, call.First, (uint)call.Count, (uint)call.Instances, (uint)call.FirstInstance);
        else
            gl.DrawArraysInstanced(PrimitiveType.Triangles, call.First, (uint)call.Count, (uint)call.Instances);
    }

    void DrawTriangles(in DrawCall call, bool small)
    {
        DrawElementsType type = small ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        // OpenGL wants the start in bytes: First 300 is byte 600 with short indices and 1200 with
        // long ones.
        var first = (void*)(call.First * (small ? sizeof(ushort) : sizeof(uint)));
        if (startsAtAnyCopy)
            gl.DrawElementsInstancedBaseInstance(PrimitiveType.Triangles, (uint)call.Count, type, first, (uint)call.Instances, (uint)call.FirstInstance);
        else
            gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)call.Count, type, first, (uint)call.Instances);
    }

    public void Area(int x, int y, int width, int height) => gl.Viewport(x, y, (uint)width, (uint)height);

    public void Clip(int x, int y, int width, int height) => state.Clip(x, y, width, height);

    public void Clear(V4? color, bool depth)
    {
        // Clearing obeys the write masks and the clip rectangle, so both are opened first.
        // Clipping stays off afterwards, and a caller that needs it must call Clip again.
        state.AllowClearing();
        // Depth and stencil are cleared together; there is no way to ask for one alone.
        ClearBufferMask what = depth ? ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit : 0;
        if (color is { } c)
        {
            gl.ClearColor(c.X, c.Y, c.Z, c.W);
            what |= ClearBufferMask.ColorBufferBit;
        }
        gl.Clear(what);
    }

    public void Finish() => gl.Finish();

    public void Dispose() => gl.Dispose();
}
