namespace LastCamp.Engine;

/// <summary>Depth and stencil comparisons, numbered as materials hold them.</summary>
public enum Compare : byte
{
    Off,
    Never,
    Less,
    Equal,
    LessOrEqual,
    Greater,
    NotEqual,
    GreaterOrEqual,
    Always,
}

public enum Cull : byte
{
    Off,
    Front,
    Back,
}

/// <summary>Shares by which new and old colour are mixed, numbered as materials hold them.</summary>
public enum Blend : byte
{
    Zero,
    One,
    TargetColor,
    SourceColor,
    NotTargetColor,
    SourceAlpha,
    NotSourceColor,
    TargetAlpha,
    NotTargetAlpha,
    SourceAlphaLimited,
    NotSourceAlpha,
}

/// <summary>How new points meet those that are there.</summary>
public record struct DrawState()
{
    public Compare Depth = Compare.LessOrEqual;
    public bool WriteDepth = true;
    public bool WriteColor = true;
    public Cull Cull = Cull.Back;
    public Blend Source = Blend.One, Target = Blend.Zero;

    /// <summary>Off leaves the stencil alone.</summary>
    public Compare Stencil = Compare.Off;
    public byte StencilValue;
    public bool WriteStencil;

    /// <summary>Pushes the surface back a little, so that it throws no shadow on itself.</summary>
    public bool Push;

    public static DrawState Picture => new() { Depth = Compare.Off, WriteDepth = false, Cull = Cull.Off };

    public readonly bool Blends => Source != Blend.One || Target != Blend.Zero;
}

/// <summary>One order to the graphics card.</summary>
public struct DrawCall()
{
    public GpuProgram? Program;
    public GpuShape? Shape;
    public DrawState State = new();

    /// <summary>In corners; without triangles, corners in their order.</summary>
    public int First, Count;
    public int FirstInstance, Instances = 1;
}
