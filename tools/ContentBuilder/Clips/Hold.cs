namespace LastCamp.ContentBuilder;

/// <summary>What is in the hands while somebody walks, jumps or waits.</summary>
/// <param name="Suffix">Of the clips made for it; those for guns have none.</param>
/// <param name="Pose">How arms and hands are held.</param>
/// <param name="Kinds">The values of the animator's weapon type.</param>
/// <param name="Swings">The hands that swing with the steps: 1 the left, 2 the right.</param>
readonly record struct Hold(string Suffix, string Pose, int[] Kinds, int Swings, bool Blade)
{
    internal static Hold[] All =>
    [
        new("", "", [1, 2, 3], 0, false),
        new("_Free", "FREE", [0], 3, false),
        new("_Blade", "SWORD", [10], 1, true),
        new("_Bomb", "GRENADE", [20], 0, false),
    ];

    /// <summary>What of a pose the hold decides.</summary>
    static Control[] Arms =>
    [
        Control.gx, Control.gy, Control.gz, Control.ga, Control.gp, Control.gr, Control.gw, Control.wl, Control.wr,
        Control.ax, Control.ay, Control.az, Control.aa, Control.ap, Control.ar, Control.bx, Control.by, Control.bz, Control.ba, Control.bp, Control.br,
        Control.fl, Control.fr, Control.el, Control.er, Control.hs, Control.hg,
    ];

    /// <summary>Gives hands that hold a gun what they hold instead; hands that are free anyway stay as they are.</summary>
    internal ControlPose Replace(ControlPose gun, ControlPose hold)
    {
        if (Suffix == "")
            return gun;
        ControlPose changed = gun.Copy();
        float share = MathF.Max(gun[Control.wl], gun[Control.wr]);
        foreach (Control c in Arms)
            changed[c] += (hold[c] - changed[c]) * share;
        return changed;
    }
}
