namespace LastCamp.Engine;

/// <summary>What a single particle looks like. The shader of sprites knows them by these numbers.</summary>
public enum ParticleShape
{
    /// <summary>Thin smoke and dust.</summary>
    Puff,

    /// <summary>Thick smoke: a lumpy ball with a sunny and a shady side, which crumbles as it fades.</summary>
    Cloud,

    /// <summary>The same ball, burning from within.</summary>
    Fire,

    /// <summary>A soft point of light.</summary>
    Glow,

    /// <summary>The star of a shot.</summary>
    Flash,

    /// <summary>A wave: sharp outside, fading inwards.</summary>
    Ring,

    /// <summary>A shell, a leaf, a piece of paper.</summary>
    Chip,

    /// <summary>A splinter of stone, glass or armour.</summary>
    Shard,

    /// <summary>A pointed flame; meant to be drawn as a streak.</summary>
    Tongue,

    /// <summary>The sign of healing.</summary>
    Cross,

    /// <summary>A ball of honeycombs with a bright rim.</summary>
    Bubble,

    /// <summary>A square of honeycombs.</summary>
    Pane,

    /// <summary>The border of a piece of ground: a line, dashes inside it, and a thin filling.</summary>
    Border,

    /// <summary>The arc of a blade, which runs through the upper half from right to left while the particle lives.</summary>
    Swipe,
}
