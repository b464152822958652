/*
 * Builds the meshes of trees, stones, houses and a walking figure out of simple shapes. Each mesh
 * method makes its own Shaper, adds tubes, lumps, boxes and faces to it and ends with ToMesh,
 * under a name made from the kind, the level and, but for the walker, the seed. The Shaper holds
 * the current paint and finish, so these must be set before the shapes they are for. Its random
 * numbers come in one sequence, so a draw added, dropped or moved shifts the ones after it for the
 * same seed.
 */
namespace LastCamp.Bench;

/// <summary>Trees, stones and houses in three levels of detail; 0 is the finest.</summary>
static class Things
{
    public static Mesh Oak(int seed, int level, int dark, int light)
    {
        var s = new Shaper(seed);
        s.Paint(0x6B4A33);
        V3 top = new(s.Around(0.3f), 3.1f, s.Around(0.3f)), crown = top + new V3(0, 0.9f, 0);
        s.Tube(new V3(0, -0.3f, 0), top, 0.3f, 0.13f, level == 0 ? 8 : 5);
        for (int i = 0; i < 6; i++)
        {
            // Lumps 0 to 4 stand round the trunk a fifth of a turn apart, with some jitter; lump 5
            // is the wider one on top.
            float a = i * MathF.Tau / 5 + s.Around(0.4f), r = i == 5 ? 1.5f : 1.12f + s.Around(0.2f);
            V3 at = i == 5 ? top + new V3(0, 1.5f, 0) : top + new V3(SimMath.Cos(a) * 1.45f, 0.85f + s.Around(0.35f), SimMath.Sin(a) * 1.45f);
            Rgba lo = Rgba.Hex(dark), hi = Rgba.Hex(light);
            // The higher a lump, the lighter: the top one lies 1.5 above the trunk's end and gets
            // 1.5 / 3 = 0.5 of the way from dark to light, those of the ring about 0.85 / 3 =
            // 0.28.
            s.Color = Rgba.Mix(lo, hi, SimMath.Clamp01((at.Y - top.Y) / 3)).Times(level == 0 ? 0.8f : 0.95f);
            s.Finish = Finish.Of(wind: 0.35f, translucency: 0.5f);
            s.Lump(at, new V3(r, r * 0.82f, r), level == 2 ? 0 : 1);
            // At level 2 the bare lumps are the whole crown. Level 1 has a fifth of the leaves of
            // level 0, with 0.5 in place of 0.25 to make up for it.
            if (level < 2)
                s.Leaves(at, new V3(r, r * 0.82f, r), level == 0 ? 170 : 34, level == 0 ? 0.25f : 0.5f, crown, lo, hi);
        }
        return s.ToMesh($"oak {seed} {level}");
    }

    public static Mesh Pine(int seed, int level)
    {
        var s = new Shaper(seed);
        s.Paint(0x5E4030);
        s.Tube(new V3(0, -0.3f, 0), new V3(0, 6, 0), 0.2f, 0.05f, level == 0 ? 7 : 4);
        int layers = level == 0 ? 8 : level == 1 ? 5 : 3, spikes = level == 0 ? 11 : level == 1 ? 7 : 5;
        for (int i = 0; i < layers; i++)
        {
            // t runs from 0 at the lowest layer to 1 at the highest, so y goes from 1.3 to 6.6 and
            // r from 1.75 to 0.38. There must be at least two layers, or this divides by zero.
            float t = i / (layers - 1f), y = 1.3f + 5.3f * t, r = 1.75f + (0.38f - 1.75f) * t, start = s.Unit() * 6;
            V3 tip = new(0, y + 1.1f, 0);
            s.Finish = Finish.Of(wind: 0.25f, translucency: 0.35f);
            for (int k = 0; k < spikes * 2; k++)
            {
                s.Color = Rgba.Mix(Rgba.Hex(0x27502F), Rgba.Hex(0x7FA04A), 0.35f + 0.4f * t + s.Around(0.1f));
                s.Triangle(Rim(k), Rim(k + 1), tip, new V3(0, y - 0.5f, 0));
            }

            // Even k are the spikes, far out and low; odd k are the notches between them, at 0.62
            // of the radius. The last triangle asks for k + 1 = spikes * 2, which the remainder
            // turns back to angle 0; as that number is even, it also counts as a spike, and the
            // ring closes exactly.
            V3 Rim(int k)
            {
                float a = start + k % (spikes * 2) * MathF.Tau / (spikes * 2), out1 = (k & 1) == 0 ? r : r * 0.62f;
                return new V3(SimMath.Cos(a) * out1, y - ((k & 1) == 0 ? 0.34f : 0.08f), SimMath.Sin(a) * out1);
            }
        }
        return s.ToMesh($"pine {seed} {level}");
    }

    public static Mesh Stone(int seed, int level)
    {
        var s = new Shaper(seed);
        s.Paint(seed % 2 == 0 ? 0xA79684 : 0x968A80);
        var cuts = new (V3 Way, float Far)[12];
        // All cuts are drawn before the lump and in the same number at each level, so a seed keeps
        // its planes when the detail changes. The 0.2 added to Y makes more of them face upwards.
        for (int i = 0; i < cuts.Length; i++)
            cuts[i] = (SimMath.Normalize(new V3(s.Around(1), s.Around(0.8f) + 0.2f, s.Around(1))), 0.62f + 0.25f * s.Unit());
        s.Lump(new V3(0, 0.25f, 0), new V3(1, 0.8f, 0.85f), level == 0 ? 2 : level == 1 ? 1 : 0, d =>
        {
            float r = 1;
            // Along direction d a plane is met at far / dot, and the nearest one wins, which
            // leaves flat faces on a ball of radius 1. With far 0.7, a dot of 1 gives 0.7 and
            // cuts, while 0.5 gives 1.4 and does not. The floor of 0.01 sends planes that face
            // away to 62 or farther, so they never win and nothing is divided by zero.
            foreach ((V3 way, float far) in cuts)
                r = MathF.Min(r, far / MathF.Max(SimMath.Dot(d, way), 0.01f));
            return r;
        });
        return s.ToMesh($"stone {seed} {level}");
    }

    public static Mesh House(int seed, int level)
    {
        var s = new Shaper(seed);
        int plaster = (seed % 4) switch { 0 => 0xF4EBDC, 1 => 0xE6AE92, 2 => 0xF0D9AC, _ => 0xD8937A }, roof = (seed % 3) switch { 0 => 0xC2573A, 1 => 0xB34A30, _ => 0xCB6B42 };
        // Floors and bays hang on the same remainder: even seeds give one floor and three bays,
        // odd ones two floors and four bays. The seed must not be negative, as -1 % 2 is -1 and
        // would leave no floor.
        int floors = 1 + seed % 2, bays = 3 + seed % 2;
        const float Bay = 2.9f, Floor = 2.9f, Deep = 8;
        float wide = bays * Bay, high = floors * Floor + 0.3f, bevel = level == 0 ? 0.03f : 0;
        s.Paint(0x9A8F80).Box(new V3(0, -0.3f, 0), new V3(wide + 0.3f, 1.2f, Deep + 0.3f), bevel);
        // The walls begin at 0.2, a little below the plinth's upper edge at 0.3, so no gap shows
        // between them.
        s.Paint(plaster).Box(new V3(0, high / 2 + 0.2f, 0), new V3(wide, high, Deep), bevel);
        if (level < 2)
        {
            s.Paint(0x7A5236);
            for (int f = 1; f <= floors; f++)
                s.Box(new V3(0, f * Floor + 0.3f, 0), new V3(wide + 0.16f, 0.2f, Deep + 0.16f), bevel);
            for (int side = -1; side <= 1; side += 2)
            {
                for (int f = 0; f < floors; f++)
                {
                    // Only the two long sides get openings. The door takes bay seed % bays of the
                    // ground floor, on both sides.
                    for (int i = 0; i < bays; i++)
                        Opening(new V3(-wide / 2 + (i + 0.5f) * Bay, f * Floor + 1.75f, side * Deep / 2), side, f == 0 && i == seed % bays);
                }
            }
        }
        float rise = Deep / 2 * 0.7f, top = high + 0.3f, eaves = wide / 2 + 0.5f;
        // Here side means two things: the gable's end along X and the roof slope's direction along
        // Z.
        for (int side = -1; side <= 1; side += 2)
        {
            s.Paint(plaster).Triangle(new V3(side * wide / 2, top, -Deep / 2), new V3(side * wide / 2, top, Deep / 2), new V3(side * wide / 2, top + rise, 0), new V3(0, top, 0));
            int rows = level == 0 ? 9 : 1, tiles = level == 0 ? 14 : 1;
            for (int r = 0; r < rows; r++)
            {
                for (int t = 0; t < tiles; t++)
                {
                    // Paint runs before s.Color is read on the right, so each tile varies the
                    // plain roof colour and the changes do not add up.
                    s.Paint(roof).Color = s.Color.Times(1 + s.Around(0.07f));
                    float near = (r + 1f) / rows, far = (float)r / rows, left = -eaves + 2 * eaves * t / tiles, right = -eaves + 2 * eaves * (t + 1) / tiles, lift = level == 0 ? 0.09f : 0;
                    // down is 0 at the ridge and 1 at the eaves. The factor 1.13 carries the slope
                    // past the wall: at 1 it ends at Z 4.52 instead of 4, and 0.13 of the rise
                    // below top.
                    V3 Slope(float x, float down, float up) => new(x, top + rise * (1 - down * 1.13f) + 0.08f + up, side * Deep / 2 * down * 1.13f);
                    s.Quad(Slope(left, far, 0), Slope(right, far, 0), Slope(right, near, lift), Slope(left, near, lift), new V3(0, 0, 0));
                    // The lower edge of a row is lifted by 0.09 while the next row begins
                    // unlifted; this upright strip closes the step.
                    if (level == 0)
                        s.Quad(Slope(left, near, lift), Slope(right, near, lift), Slope(right, near, 0), Slope(left, near, 0), new V3(0, top, 0));
                }
            }
        }
        s.Paint(0xA8765A).Box(new V3(wide * 0.2f, top + rise, Deep * 0.2f), new V3(0.7f, 1.9f, 0.6f), bevel);
        return s.ToMesh($"house {seed} {level}");

        void Opening(V3 at, int side, bool door)
        {
            V3 size = door ? new V3(1.05f, 2.1f, 0.1f) : new V3(1.05f, 1.3f, 0.1f);
            if (door)
                at.Y -= 0.5f;
            // Drawn for doors too and before the return below, so each opening uses up one number
            // here whatever it is.
            bool lit = s.Unit() < 0.4f;
            s.Paint(0x7A5236).Box(at, size + new V3(0.25f, 0.25f, 0), bevel);
            // As thick as the frame but 0.04 farther out, so that the two fronts do not lie in one
            // plane.
            s.Paint(door ? 0x4B7D5C : lit ? 0xFFC06A : 0x4D6C7C, door ? 0.1f : 0.6f, lit && !door ? 1.5f : 0).Box(at + new V3(0, 0, side * 0.04f), size);
            if (door || level > 0)
                return;
            s.Paint(0xF4ECDC).Box(at + new V3(0, 0, side * 0.08f), new V3(0.06f, size.Y, 0.06f));
            s.Box(at + new V3(0, 0.1f, side * 0.08f), new V3(size.X, 0.06f, 0.06f));
            for (int k = -1; k <= 1; k += 2)
                s.Paint(seed % 2 == 0 ? 0x2F7F86 : 0x4B7D5C).Box(at + new V3(k * 0.85f, 0, side * 0.06f), new V3(0.5f, 1.4f, 0.08f), bevel);
        }
    }

    /// <summary>A person of thirteen bones, about as fine as the game's own at this level.</summary>
    public static Mesh Walker(int level)
    {
        // Each limb: its bone, where it begins and ends, how thick it is, its colour.
        (int Bone, V3 From, V3 To, float Thick, int Color)[] limbs =
        [
            (0, new(0, 0.86f, 0), new(0, 1.08f, 0), 0.17f, 0x8C7B63), (1, new(0, 1.08f, 0), new(0, 1.46f, 0), 0.2f, 0x5B7F80), (2, new(0, 1.5f, 0), new(0, 1.78f, 0), 0.13f, 0xE9DFCB),
            (3, new(-0.1f, 0.9f, 0), new(-0.1f, 0.48f, 0), 0.09f, 0x8C7B63), (4, new(-0.1f, 0.48f, 0), new(-0.1f, 0.02f, 0), 0.07f, 0x7A5236),
            (5, new(0.1f, 0.9f, 0), new(0.1f, 0.48f, 0), 0.09f, 0x8C7B63), (6, new(0.1f, 0.48f, 0), new(0.1f, 0.02f, 0), 0.07f, 0x7A5236),
            (7, new(-0.24f, 1.4f, 0), new(-0.27f, 1.12f, 0), 0.07f, 0x5B7F80), (8, new(-0.27f, 1.12f, 0), new(-0.27f, 0.84f, 0), 0.055f, 0xE27142),
            (9, new(0.24f, 1.4f, 0), new(0.27f, 1.12f, 0), 0.07f, 0x5B7F80), (10, new(0.27f, 1.12f, 0), new(0.27f, 0.84f, 0), 0.055f, 0x5B7F80),
            (11, new(0, 1.15f, -0.27f), new(0, 1.45f, -0.27f), 0.17f, 0xC4924E), (12, new(0.2f, 1.1f, 0.2f), new(0.2f, 1.2f, 0.9f), 0.04f, 0x39424A),
        ];
        var s = new Shaper();
        int sides = level == 0 ? 14 : level == 1 ? 9 : 5, rings = level == 0 ? 9 : level == 1 ? 4 : 1;
        foreach ((_, V3 from, V3 to, float thick, int color) in limbs)
        {
            s.Paint(color);
            for (int r = 0; r < rings; r++)
                s.Tube(from + (to - from) * r / rings, from + (to - from) * (r + 1f) / rings, thick, thick, sides);
        }
        // Corners are joined by place, so their bones are found again by the nearest limb.
        Mesh mesh = s.ToMesh($"walker {level}");
        // Names, binds and weights meet by index, so the limbs must stay listed in the order of
        // their bone numbers, from 0 without gaps.
        mesh.BoneNames = [.. limbs.Select(l => $"Bone{l.Bone}")];
        // Moves the limb's beginning to the origin without turning it, so the bones must rest
        // unrotated at these places.
        mesh.Binds = [.. limbs.Select(static l => M4.Place(-l.From, Q.Identity, V3.One))];
        mesh.Weights = [.. mesh.Vertices.Select(v => BoneUse.Only(Nearest(v)))];
        return mesh;

        int Nearest(V3 p)
        {
            int best = 0;
            float least = float.MaxValue;
            foreach ((int bone, V3 from, V3 to, float thick, _) in limbs)
            {
                V3 way = to - from;
                // Distance to the limb's surface, not to its axis. A point at (-0.15, 1.27, 0) is
                // 0.10 from the axis of arm 7 and 0.15 from that of the chest, but less their
                // thickness that is 0.03 against -0.05, so the chest gets it. A limb needs some
                // length, since its square is the divisor.
                float t = SimMath.Clamp01(SimMath.Dot(p - from, way) / SimMath.LengthSquared(way)), d = SimMath.Distance(p, from + way * t) - thick;
                if (d < least)
                    (least, best) = (d, bone);
            }
            return best;
        }
    }

    /// <summary>
    /// The beginnings of Walker's limbs in the same order; change both together, or the skin no
    /// longer fits its joints. Each read builds a new array.
    /// </summary>
    public static V3[] WalkerJoints => [new(0, 0.86f, 0), new(0, 1.08f, 0), new(0, 1.5f, 0), new(-0.1f, 0.9f, 0), new(-0.1f, 0.48f, 0), new(0.1f, 0.9f, 0), new(0.1f, 0.48f, 0),
        new(-0.24f, 1.4f, 0), new(-0.27f, 1.12f, 0), new(0.24f, 1.4f, 0), new(0.27f, 1.12f, 0), new(0, 1.15f, -0.27f), new(0.2f, 1.1f, 0.2f)];
}
