/*
 * Turns shader texts into a program that is ready to draw with. Build compiles both stages and
 * links them, then ReadValues lists the uniforms and BindBlocks ties the uniform blocks to
 * numbered places. Set, Bind and Block later depend on the locations, units and places settled
 * here.
 */
using Silk.NET.OpenGL;

namespace LastCamp.Engine.Desktop;

public sealed unsafe partial class GlGpu
{
    public GpuProgram? Build(string name, string vertex, string fragment)
    {
        // Compile hands back a shader even when it failed. Linking then fails as well, so a broken
        // text ends in log entries and null.
        uint v = Compile(name, ShaderType.VertexShader, vertex), f = Compile(name, ShaderType.FragmentShader, fragment);
        uint made = gl.CreateProgram();
        gl.AttachShader(made, v);
        gl.AttachShader(made, f);
        gl.LinkProgram(made);
        // A shader that is still attached is only marked here; the driver drops it together with
        // the program.
        gl.DeleteShader(v);
        gl.DeleteShader(f);
        if (gl.GetProgram(made, ProgramPropertyARB.LinkStatus) == 0)
        {
            Log.Write(Level.Error, $"The shader {name} can't be linked: {gl.GetProgramInfoLog(made)}");
            gl.DeleteProgram(made);
            return null;
        }
        var program = new GpuProgram(name) { Handle = made };
        ReadValues(program);
        BindBlocks(made);
        return program;
    }

    uint Compile(string name, ShaderType type, string text)
    {
        uint shader = gl.CreateShader(type);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            Log.Write(Level.Error, $"The shader {name} can't be compiled: {gl.GetShaderInfoLog(shader)}");
        return shader;
    }

    void ReadValues(GpuProgram program)
    {
        List<GpuValue> values = [];
        List<int> pictures = [];
        // Uniform1 below writes to whichever program is in use, so this one must be.
        state.Use(program.Handle);
        int count = gl.GetProgram(program.Handle, ProgramPropertyARB.ActiveUniforms);
        for (uint i = 0; i < count; i++)
        {
            string name = gl.GetActiveUniform(program.Handle, i, out int size, out UniformType type);
            int place = gl.GetUniformLocation(program.Handle, name);
            // Members of blocks have no place of their own.
            if (place < 0)
                continue;
            // An array is reported by its first element: "lights[0]" gets the id of "lights", and
            // size holds its length.
            int id = Shader.Id(name.EndsWith("[0]", StringComparison.Ordinal) ? name[..^3] : name);
            GpuKind? kind = type switch
            {
                UniformType.Float => GpuKind.Number,
                UniformType.Int or UniformType.Bool => GpuKind.Whole,
                UniformType.FloatVec2 => GpuKind.V2,
                UniformType.FloatVec3 => GpuKind.V3,
                UniformType.FloatVec4 => GpuKind.V4,
                UniformType.FloatMat4 => GpuKind.M4,
                _ => null,
            };
            if (kind is { } k)
            {
                values.Add(new GpuValue(id, place, k, size));
            }
            else
            {
                // Every type that the switch doesn't list lands here, so a new kind of value must
                // be added there first. The first such uniform reads unit 0, the second unit 1: an
                // index in Pictures is also the unit to bind to.
                gl.Uniform1(place, pictures.Count);
                pictures.Add(id);
            }
        }
        program.Values = [.. values];
        program.Pictures = [.. pictures];
    }

    // Blocks are told apart by their names, which end with their place: "Frame0".
    void BindBlocks(uint program)
    {
        int count = gl.GetProgram(program, ProgramPropertyARB.ActiveUniformBlocks);
        // This has room for 63 letters and the closing zero. A longer name would be cut and lose
        // its digit.
        Span<byte> name = stackalloc byte[64];
        for (uint i = 0; i < count; i++)
        {
            gl.GetActiveUniformBlockName(program, i, out uint length, name);
            // Only the last character counts: '3' - '0' gives 3, so places run from 0 to 9.
            gl.UniformBlockBinding(program, i, (uint)(name[(int)length - 1] - '0'));
        }
    }
}
