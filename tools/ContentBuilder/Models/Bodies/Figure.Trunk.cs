namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    // The jacket follows a straight spine a little above the height it is drawn at.
    static V3 Spine(float y) => new(0, y + 0.025f, 0);

    V2 Wide(float x, float z) => new V2(x, z) * girth;

    /// <param name="hem">How far down the jacket reaches: 0 to the belt, 1 over the hips.</param>
    void Jacket(float hem)
    {
        Follow(Trunk);
        Paint(wear.Trousers);
        Tube([Spine(0.8f), Spine(0.82f), Spine(0.9f), Spine(0.95f)], [new(0.11f, 0.09f), new(0.155f, 0.125f), new(0.178f, 0.14f), new(0.17f, 0.13f)], V3.UnitZ, 12, 2.3f);
        int cloth = wear.Jacket, dark = wear.Trim;
        float low = 0.975f - 0.12f * hem, wide = 1 + 0.14f * hem;
        Tube(
            [Spine(low), Spine(low + 0.018f), Spine(0.965f), Spine(0.985f), Spine(1.01f), Spine(1.08f), Spine(1.18f), Spine(1.29f), Spine(1.38f), Spine(1.435f), Spine(1.475f), Spine(1.5f)],
            [
                Wide(0.192f, 0.16f) * wide, Wide(0.2f, 0.168f) * wide, Wide(0.19f, 0.152f), Wide(0.18f, 0.142f), Wide(0.184f, 0.142f), Wide(0.186f, 0.142f),
                Wide(0.198f, 0.148f), Wide(0.212f, 0.15f), Wide(0.208f, 0.137f), new(0.172f, 0.115f), new(0.115f, 0.095f), new(0.085f, 0.085f),
            ],
            V3.UnitZ, 14, 2.5f, [dark, cloth, cloth, cloth, cloth, cloth, cloth, cloth, dark, dark, cloth, cloth]);

        Follow(static p => Shared(Body.UpperChest, Body.Neck, Step(1.5f, 1.58f, p.Y)));
        Paint(wear.Trim);
        Middling(() => Tube([Spine(1.43f), Spine(1.47f), Spine(1.53f), Spine(1.535f)], [new(0.12f, 0.105f), new(0.118f, 0.112f), new(0.1f, 0.1f), new(0.08f, 0.08f)], V3.UnitZ, 12));
    }

    /// <summary>Cloth round the neck that can be drawn over the mouth.</summary>
    void Scarf()
    {
        Follow(static p => Shared(Body.UpperChest, Body.Neck, Step(1.47f, 1.56f, p.Y)));
        Paint(wear.Scarf);
        V3 neck = Spine(1.475f);
        Tube([neck, neck + new V3(0, 0.035f, 0.004f), neck + new V3(0, 0.085f, 0.006f), neck + new V3(0, 0.11f, 0.004f)],
            [new(0.1f, 0.1f), new(0.122f, 0.12f), new(0.106f, 0.108f), new(0.078f, 0.08f)], V3.UnitZ, 11);
    }

    void Belt(int pouches)
    {
        Follow(Trunk);
        Paint(0x5A4433, 0.3f);
        Band(Spine(0.965f), Spine(1.01f), Wide(0.199f, 0.16f), V3.UnitZ, 14, 2.5f);
        ReadOnlySpan<(float Angle, float Width, float Height, float Depth, bool Dark)> all =
            [(0.45f, 0.1f, 0.12f, 0.055f, false), (2.75f, 0.11f, 0.12f, 0.06f, false), (3.7f, 0.12f, 0.1f, 0.06f, true), (1.15f, 0.085f, 0.13f, 0.05f, false), (2, 0.085f, 0.13f, 0.05f, false), (-0.55f, 0.11f, 0.1f, 0.06f, true)];
        for (int i = 0; i < Math.Min(pouches, s.Detail == 0 ? all.Length : s.Detail == 1 ? 3 : 0); i++)
        {
            (float angle, float width, float height, float depth, bool dark) = all[i];
            float x = SimMath.Cos(angle), z = SimMath.Sin(angle);
            On(Spine(0.965f) + new V3(x * 0.205f * girth, 0, z * 0.168f * girth), new V3(x * 0.7f, 0, z), V3.UnitY, () =>
            {
                Paint(dark ? 0x4A4B3A : wear.Leather);
                Box(0, 0, 0, width, height, depth, 0.012f);
                Fine(() => Box(0, height * 0.3f, 0.006f, width * 1.06f, height * 0.42f, depth, 0.01f));
                Paint(0xC9B28A, 0.4f);
                Fine(() => Box(0, height * 0.12f, depth * 0.56f, 0.018f, 0.018f, 0.008f, 0));
            });
        }
    }

    /// <summary>Magazines on the chest.</summary>
    void ChestRig()
    {
        Follow(Body.Chest);
        On(Spine(1.2f) + new V3(0, 0, 0.155f * girth), V3.UnitZ, V3.UnitY, () =>
        {
            Paint(0x5A4A38);
            Box(0, 0, 0, 0.3f, 0.17f, 0.04f, 0.02f);
            Middling(() =>
            {
                for (int i = -1; i <= 1; i++)
                {
                    Paint(0x6B5740);
                    Box(i * 0.092f, -0.02f, 0.03f, 0.082f, 0.14f, 0.05f, 0.012f);
                    Paint(0x54442F);
                    Fine(() => Box(i * 0.092f, 0.035f, 0.034f, 0.086f, 0.045f, 0.052f, 0));
                }
            });
        });
    }

    /// <summary>Plates over chest, back and shoulders: the broadest outline of all.</summary>
    void Armour()
    {
        Follow(Body.UpperChest);
        for (int side = -1; side <= 1; side += 2)
        {
            On(Spine(1.3f) + new V3(0, 0, side * 0.158f * girth), new V3(0, 0, side), V3.UnitY, () =>
            {
                Paint(wear.Helmet, 0.3f);
                Box(0, 0.02f, 0, 0.32f, 0.25f, 0.055f, 0.024f);
                Paint(wear.Trim, 0.3f);
                Middling(() => Box(0, -0.15f, -0.008f, 0.27f, 0.09f, 0.045f, 0.016f));
                Paint(wear.Accent, 0.2f);
                Fine(() => Box(0.09f, 0.07f, 0.03f, 0.07f, 0.05f, 0.008f, 0));
            });
            int arm = side < 0 ? Body.LeftShoulder : Body.RightShoulder;
            V3 shoulder = Joint(arm + 1), down = SimMath.Normalize(Joint(arm + 2) - shoulder);
            Follow(_ => Shared(arm, arm + 1, 0.6f));
            V3 outwards = SimMath.Normalize(new V3(side * 0.75f, 0.65f, 0));
            On(shoulder + outwards * 0.085f + down * 0.035f, outwards, V3.UnitZ, () =>
            {
                Paint(wear.Helmet, 0.3f);
                Box(0, 0, 0, 0.2f, 0.215f, 0.05f, 0.024f);
                Paint(wear.Accent, 0.2f);
                Middling(() => Box(side * 0.075f, 0, 0.006f, 0.03f, 0.218f, 0.05f, 0));
            });
            On(shoulder + outwards * 0.05f + down * 0.15f, SimMath.Normalize(outwards + down * 0.35f), V3.UnitZ, () =>
            {
                Paint(wear.Trim, 0.3f);
                Middling(() => Box(0, 0, 0, 0.11f, 0.19f, 0.045f, 0.02f));
            });
            Follow(Body.UpperChest);
        }
    }

    /// <summary>Skirts of a long coat, open in front.</summary>
    void CoatTails(float length)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            int leg = side < 0 ? Body.LeftLeg : Body.RightLeg;
            Follow(p => Shared(Body.Hips, leg, 0.75f * Step(0.96f, 0.7f, p.Y)));
            Paint(wear.Jacket);
            ReadOnlySpan<float> angles = [62, 25, -12, -50, -88];
            float low = 0.95f - length;
            for (int i = 0; i + 1 < angles.Length; i++)
            {
                V3 a = Rim(side, angles[i], 0.97f, 1), b = Rim(side, angles[i + 1], 0.97f, 1), c = Rim(side, angles[i + 1], low, 1.32f), d = Rim(side, angles[i], low, 1.32f);
                V3 ab = (a + d) / 2, bc = (b + c) / 2;
                V3 inside = new(0, 0.8f, 0);
                s.Face(inside, a, b, bc, ab);
                s.Face(inside, ab, bc, c, d);
                // The lining, seen when the coat swings open.
                V3 outside = (a + b + c + d) / 4 * 3;
                s.Face(outside, a * 0.985f, b * 0.985f, c * 0.985f, d * 0.985f);
            }
            Paint(wear.Trim);
            Fine(() => Strap(0.035f, 0.006f, (Rim(side, 62, 0.97f, 1.01f), V3.UnitZ), (Rim(side, 62, low, 1.33f), V3.UnitZ)));
        }

        V3 Rim(int side, float angle, float y, float wide)
        {
            float around = angle * SimMath.Radians, size = girth * wide;
            return new V3(side * 0.192f * size * SimMath.Cos(around), y, 0.165f * size * SimMath.Sin(around));
        }
    }

    /// <summary>A cape down the back.</summary>
    void Cape(float length)
    {
        Follow(p => p.Y > 1.2f ? Shared(Body.UpperChest, Body.Pack, 0.5f) : Shared(Body.Pack, Body.Hips, Step(1.25f, 0.85f, p.Y)));
        ReadOnlySpan<float> heights = [1.5f, 1.38f, 1.15f, 0.9f, 1.5f - length];
        for (int i = 0; i + 1 < heights.Length; i++)
        {
            Paint(i == heights.Length - 2 ? wear.Trim : wear.Jacket);
            for (int k = -2; k < 2; k++)
            {
                V3 a = Hang(k, heights[i]), b = Hang(k + 1, heights[i]), c = Hang(k + 1, heights[i + 1]), d = Hang(k, heights[i + 1]);
                s.Face(new V3(0, a.Y, 0.3f), a, b, c, d);
                s.Face(new V3(0, a.Y, -1), a + V3.UnitZ * 0.012f, b + V3.UnitZ * 0.012f, c + V3.UnitZ * 0.012f, d + V3.UnitZ * 0.012f);
            }
        }

        // Narrow at the neck, wide over the shoulders, with a fold in the middle.
        static V3 Hang(int k, float y)
        {
            float down = 1.5f - y, wide = down < 0.06f ? 0.11f : 0.235f + 0.05f * down;
            return new V3(k * wide / 2, y + (down < 0.2f && Math.Abs(k) == 2 ? -0.05f : 0), -0.15f - 0.1f * down + 0.045f * Math.Abs(k) - (k == 0 ? 0.02f : 0));
        }
    }

    void ShoulderStraps()
    {
        Follow(static p => p.Y > 1.4f ? BoneUse.Only(Body.UpperChest) : Shared(Body.Chest, Body.UpperChest, Step(1.2f, 1.36f, p.Y)));
        Paint(wear.Leather);
        for (int side = -1; side <= 1; side += 2)
        {
            V3 At(float x, float y, float z) => Spine(y) + new V3(side * x, 0, z) * girth;
            V3 across = new(side * 1.4f, 0, 0);
            Strap(0.048f, 0.014f,
                (At(0.1f, 1.4f, -0.15f), -V3.UnitZ), (At(0.105f, 1.475f, -0.085f), V3.UnitY - V3.UnitZ), (At(0.108f, 1.492f, 0.01f), V3.UnitY),
                (At(0.112f, 1.44f, 0.085f), V3.UnitY * 0.9f + V3.UnitZ), (At(0.115f, 1.34f, 0.142f), V3.UnitZ), (At(0.115f, 1.22f, 0.152f), V3.UnitZ));
            Middling(() => Strap(0.035f, 0.012f,
                (At(0.13f, 1.16f, 0.15f), V3.UnitZ), (At(0.185f, 1.15f, 0.1f), V3.UnitZ + across), (At(0.208f, 1.14f, 0), across),
                (At(0.185f, 1.13f, -0.1f), across - V3.UnitZ), (At(0.14f, 1.12f, -0.15f), -V3.UnitZ)));
        }
    }
}
