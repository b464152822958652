namespace LastCamp.ContentBuilder;

/// <summary>
/// The named numbers that make up a pose. Clips key these, not bones. Metres and degrees; x to the right, y up, z ahead; yaw above 0 turns
/// to the right, pitch above 0 forwards and down, roll above 0 leans to the right.
/// </summary>
enum Control
{
    // Hips: place, yaw, pitch and roll in the body's space; then a twist about their own long axis, for lying on the side.
    px, py, pz, ry, rp, rr, rt,

    // Chest against the hips, spread over three bones.
    cy, cp, cr,

    // Head against the chest.
    hy, hp, hr,

    // Left foot: place of the sole below the ankle, yaw, pitch (above 0 about the ball, below 0 about the heel), toes up, knee outwards.
    Lx, Ly, Lz, La, Lp, Lt, Lk,

    // Right foot.
    Rx, Ry, Rz, Ra, Rp, Rt, Rk,

    // 1: the feet are given in the space of the hips, for rolling and lying.
    ls,

    // Weapon, from the upper chest: place, yaw, pitch, roll. With gw at 1 it is turned with the body, at 0 with the chest.
    gx, gy, gz, ga, gp, gr, gw,

    // Left and right hand on the weapon; 0 is free.
    wl, wr,

    // Free left hand in the space of the chest: place, then yaw, pitch and roll against the forearm.
    ax, ay, az, aa, ap, ar,

    // Free right hand.
    bx, by, bz, ba, bp, br,

    // With hs at 1 free hands are given in the body's space, as for the ground; with hg at 1 the left one in the weapon's.
    hs, hg,

    // Elbows outwards, fingers closed, left and right.
    el, er, fl, fr,

    // The pack: how far up, and how far tilted.
    pk, pt,

    Count,
}
