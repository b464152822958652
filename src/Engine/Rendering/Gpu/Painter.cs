using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// Brings meshes, pictures, programs and values to the graphics card, each when it is first needed, and gives the orders.
/// </summary>
sealed class Painter : IDisposable
{
    readonly record struct ProgramKey(Shader Shader, int Level, ulong Keywords, int Pass, Variant Variant);

    readonly Dictionary<ProgramKey, GpuProgram?> programs = [];
    readonly Dictionary<int, V4> values = [];
    readonly Dictionary<int, M4> matrices = [];
    readonly Dictionary<int, GpuPicture> pictures = [];
    readonly ShaderLibrary library;
    readonly float[] numbers = new float[64];
    readonly GpuBuffer frameBlock;
    GpuProgram? applied;
    Material? appliedMaterial;
    int appliedVersion, globalsVersion, appliedGlobals;
    float textureBias;

    internal Painter(IGpu device, ShaderLibrary library)
    {
        Gpu = new GpuShare(device);
        this.library = library;
        Instances = Gpu.Buffer("copies", BufferUse.Corners);
        White = Make("white", 1, 1, [Rgba.White]);
        frameBlock = Gpu.Buffer("frame", BufferUse.Block);
    }

    internal IGpu Gpu { get; }

    /// <summary>The copies that the next orders draw.</summary>
    internal GpuBuffer Instances { get; }

    internal GpuPicture White { get; }

    internal BoneRows Bones { get; } = new();
    internal Tier Tier { get; private set; } = Tier.Of(0);

    /// <summary>What all programs depend on: the tier whose shaders are drawn with, and the map's wind.</summary>
    internal (int Level, Variant Wind) Looks { get; private set; }

    internal int Draws { get; private set; }
    internal long Triangles { get; private set; }

    internal void BeginFrame(Tier tier)
    {
        Use(tier);
        (Draws, Triangles) = (0, 0);
        Look.Breeze?.Describe(this);
    }

    internal void Use(Tier tier)
    {
        (Tier, textureBias) = (tier, Quality.TextureBias);
        // The shaders of the lowest tier give finished colours, which no other one can go on with.
        int level = tier.Light && Quality.ShaderLevel >= 0 ? Math.Clamp(Quality.ShaderLevel, 1, tier.Level) : tier.Level;
        Looks = (level, Look.Breeze?.Variant ?? Variant.None);
    }

    internal GpuProgram? Program(Material material, Variant variant, int pass = 0)
    {
        if (material.Shader is not { } shader)
            return null;
        ulong keywords = 0;
        for (int i = 0; i < shader.Keywords.Length; i++)
        {
            if (material.Keyword(shader.Keywords[i]))
                keywords |= 1ul << i;
        }
        return Program(shader, variant, pass, keywords);
    }

    internal GpuProgram? Program(Shader shader, Variant variant = 0, int pass = 0, ulong keywords = 0)
    {
        // Only the surfaces of things have levels of detail.
        if ((variant & Variant.Mixed) != 0 && !shader.Source.Contains("#include \"surface\"", StringComparison.Ordinal))
            variant &= ~Variant.Mixed;
        if (Looks.Wind != Variant.None && shader.FeelsWind)
            variant |= Looks.Wind;
        var key = new ProgramKey(shader, Looks.Level, keywords, pass, variant);
        if (programs.TryGetValue(key, out GpuProgram? known))
            return known;
        List<string> words = [$"TIER {Looks.Level}", $"PASS {pass}"];
        for (int i = 0; i < shader.Keywords.Length; i++)
        {
            if ((keywords >> i & 1) != 0)
                words.Add(shader.Keywords[i]);
        }
        if ((variant & Variant.Skinned) != 0)
            words.Add("SKINNED");
        if ((variant & Variant.DepthOnly) != 0)
            words.Add("DEPTH_ONLY");
        if ((variant & Variant.Mixed) != 0)
            words.Add("MIXED");
        if ((variant & Variant.Breeze) != 0)
            words.Add("BREEZE");
        if ((variant & Variant.WindView) != 0)
            words.Add("_WINDDEBUGVIEW_ON");
        string vertex = library.Compose(shader, [.. words, "VERTEX"]), fragment = library.Compose(shader, [.. words, "FRAGMENT"]);
        return programs[key] = Gpu.Build(shader.Name, vertex, fragment);
    }

    internal void Global(int id, V4 value)
    {
        values[id] = value;
        globalsVersion++;
    }

    internal void Global(int id, M4 value)
    {
        matrices[id] = value;
        globalsVersion++;
    }

    internal void Global(int id, GpuPicture picture)
    {
        if (pictures.GetValueOrDefault(id) == picture)
            return;
        pictures[id] = picture;
        globalsVersion++;
    }

    internal void Global(int id, Texture texture) => Global(id, Picture(texture));

    /// <summary>Gives a program the values of a material, those of one renderer before all others.</summary>
    internal void Apply(GpuProgram program, Material? material, Overrides? own = null)
    {
        if (own is null && applied == program && ReferenceEquals(appliedMaterial, material) && appliedGlobals == globalsVersion
            && (material is null || appliedVersion == material.Version))
            return;
        foreach (GpuValue v in program.Values)
        {
            if (v.Kind == GpuKind.M4)
            {
                M4 matrix = matrices.GetValueOrDefault(v.Id, M4.Identity);
                Gpu.Set(program, v, MemoryMarshal.Cast<M4, float>(new ReadOnlySpan<M4>(in matrix)));
                continue;
            }
            ValueOf(v.Id, material, own).CopyTo(numbers);
            Gpu.Set(program, v, numbers);
        }
        for (int unit = 0; unit < program.Pictures.Length; unit++)
        {
            int id = program.Pictures[unit];
            Gpu.Bind(unit, material?.GetTexture(id) is { } texture ? Picture(texture) : pictures.GetValueOrDefault(id, White));
        }
        applied = own is null ? program : null;
        appliedMaterial = material;
        appliedVersion = material?.Version ?? 0;
        appliedGlobals = globalsVersion;
    }

    V4 ValueOf(int id, Material? material, Overrides? own) =>
        (own is not null && own.Values.TryGetValue(id, out V4 value)) || (material is not null && material.TryGet(id, out value)) || values.TryGetValue(id, out value)
            ? value
            : material?.Get(id) ?? default;

    internal void Draw(in DrawCall call)
    {
        Draws++;
        Triangles += (long)call.Count / 3 * call.Instances;
        Gpu.Draw(call);
    }

    /// <summary>Draws one triangle over the whole target.</summary>
    internal void Fill(GpuProgram? program, Material? material, DrawState? state = null)
    {
        if (program is null)
            return;
        Apply(program, material);
        Draw(new DrawCall { Program = program, Count = 3, State = state ?? DrawState.Picture });
    }

    /// <summary>Fills a picture, or the window, by one of the engine's own shaders.</summary>
    internal void Fill(RenderTexture? into, string shader, RenderTexture? source = null, int pass = 0, V4 place = default)
    {
        if (source is not null)
            Global(Ids.Source, source);
        Global(Ids.Place, place);
        Aim(into);
        Fill(Program(library.Find(shader)!, Variant.None, pass), null);
    }

    internal void Copy(RenderTexture from, RenderTexture? into) => Fill(into, "Hidden/Copy", from);

    /// <summary>What follows is drawn into the whole of these pictures; without any, into the window.</summary>
    internal void Aim(RenderTexture? color, RenderTexture? depth = null)
    {
        Gpu.Aim(color is null ? null : Picture(color), depth is null ? null : Picture(depth));
        V2 size = color?.Size ?? App.ScreenSize;
        Gpu.Area(0, 0, (int)size.X, (int)size.Y);
    }

    internal void Send(in FrameBlock frame)
    {
        Gpu.Fill(frameBlock, MemoryMarshal.AsBytes(new ReadOnlySpan<FrameBlock>(in frame)));
        Gpu.Block(0, frameBlock);
    }

    internal void Copies(ReadOnlySpan<ModelInstance> copies) => Gpu.Fill(Instances, MemoryMarshal.AsBytes(copies));

    /// <summary>A mesh on the graphics card, brought up to date.</summary>
    internal DrawnMesh Mesh(Mesh mesh)
    {
        if (mesh.Drawn is not { } known)
            return mesh.Drawn = new DrawnMesh(this, mesh);
        if (known.Version != mesh.Version)
            known.Update(Gpu, mesh);
        return known;
    }

    /// <summary>A texture on the graphics card, brought up to date.</summary>
    internal GpuPicture Picture(Texture texture)
    {
        // Programs share their letters, and who brought a page of them here may have gone.
        if (texture.Drawn is { Handle: 0 })
            texture.Drawn = null;
        if (texture.Drawn is null && texture is RenderTexture target)
            return target.Drawn = Gpu.Picture(target.Name, target.Form);
        if (texture.Drawn is null)
        {
            texture.Open();
            texture.Drawn = Gpu.Picture(texture.Name, new PictureForm(texture.Width, texture.Height, PictureKind.Color, texture.Sampling, Mips: texture.Sampling == Sampling.Tiled));
        }
        if (texture.Drawn.Form.Mips && texture.Drawn.Bias != textureBias)
            Gpu.Blunt(texture.Drawn, texture.Drawn.Bias = textureBias);
        (_, int y, int width, int height) = texture.Changed;
        if (width == 0)
            return texture.Drawn;
        // Whole rows travel as they lie in memory.
        Gpu.Fill(texture.Drawn, 0, y, texture.Width, height, MemoryMarshal.AsBytes(texture.Pixels.AsSpan(y * texture.Width, height * texture.Width)));
        if (texture.Drawn.Form.Mips)
            Gpu.Mips(texture.Drawn);
        texture.Changed = default;
        return texture.Drawn;
    }

    internal GpuPicture Make(string name, int width, int height, ReadOnlySpan<Rgba> points, Sampling sampling = Sampling.Clamped, bool mips = false)
    {
        GpuPicture made = Gpu.Picture(name, new PictureForm(width, height, PictureKind.Color, sampling, Mips: mips));
        Gpu.Fill(made, 0, 0, width, height, MemoryMarshal.AsBytes(points));
        if (mips)
            Gpu.Mips(made);
        return made;
    }

    public void Dispose() => Gpu.Dispose();
}
