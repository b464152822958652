namespace LastCamp.ContentBuilder;

/// <summary>What a clip shows before it becomes bones: a pose for every moment.</summary>
sealed record Movement
{
    internal required string Name { get; init; }

    /// <summary>Seconds.</summary>
    internal required float Length { get; init; }

    internal required Func<float, ControlPose> At { get; init; }
    internal bool Loop { get; init; }

    /// <summary>The right hand holds a blade instead of a gun.</summary>
    internal bool Blade { get; init; }

    /// <summary>Weapon, head and pack swing after the chest.</summary>
    internal bool Late { get; init; }

    /// <summary>How fast the ground passes below, in metres a second.</summary>
    internal V3 Pace { get; init; }

    /// <summary>Only the difference from this pose is stored, to be laid over others.</summary>
    internal ControlPose? Over { get; init; }

    internal ClipEvent[] Events { get; init; } = [];

    internal Movement Lasting(string name, float length) => this with
    {
        Name = name,
        Length = length,
        At = t => At(t * Length / length),
        Pace = Pace * (Length / length),
        Events = Array.ConvertAll(Events, e => e with { Time = e.Time * length / Length }),
    };

    /// <summary>The poses to store, with what comes late: one for each thirtieth of a second and one for the end.</summary>
    internal ControlPose[] Sample()
    {
        // Springs want finer steps than are stored.
        int steps = 2 * Math.Max(1, (int)MathF.Round(Length * Clip.Rate));
        var poses = new ControlPose[steps + 1];
        for (int i = 0; i <= steps; i++)
            poses[i] = At(Length * i / steps).Copy();
        if (Loop)
            poses[steps] = poses[0].Copy();
        if (Late)
            LateParts.Apply(poses, Length / steps, Loop, Blade);
        return [.. poses.Where((_, i) => i % 2 == 0)];
    }
}
