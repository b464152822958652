namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    internal void Boots()
    {
        for (int side = -1; side <= 1; side += 2)
        {
            int leg = side < 0 ? Body.LeftLeg : Body.RightLeg;
            V3 knee = Joint(leg + 1), ankle = Joint(leg + 2);
            Follow(Round(leg + 1, leg + 2, 0.05f));
            Paint(wear.Boots, 0.25f);
            Tube([Between(knee, ankle, 0.55f), Between(knee, ankle, 0.62f), Between(knee, ankle, 0.8f), ankle],
                [new(0.07f, 0.076f), new(0.08f, 0.084f), new(0.069f, 0.075f), new(0.063f, 0.073f)], V3.UnitZ, power: 2.3f);
            Follow(p => Shared(leg + 2, leg + 3, Step(0.08f, 0.16f, p.Z)));
            In(Spot.Origin with { At = new V3(side * 0.1f, 0, 0) }, () =>
            {
                s.Bend = static p =>
                {
                    float ahead = Step(-0.02f, 0.2f, p.Z);
                    return new V3(p.X * (1 - 0.18f * ahead * ahead), p.Y * (1 - 0.32f * ahead), p.Z);
                };
                Box(0, 0.078f, 0.05f, 0.118f, 0.108f, 0.275f, 0.034f);
                Paint(0x4A3C33);
                Middling(() => Box(0, 0.018f, 0.052f, 0.124f, 0.036f, 0.284f));
                s.Bend = null;
                Paint(0xC9B28A);
                Fine(() =>
                {
                    for (int i = 0; i < 3; i++)
                        Box(0, 0.118f - i * 0.012f, 0.045f + i * 0.035f, 0.06f, 0.008f, 0.012f, 0);
                });
            });
        }
    }

    internal void Hands()
    {
        for (int side = -1; side <= 1; side += 2)
        {
            int hand = side < 0 ? LeftHand : RightHand;
            Follow(hand);
            Paint(wear.Gloves, 0.1f);
            In(Body.Rest.Bones[hand], () =>
            {
                Tube([new(0, 0, -0.035f), new(0, 0, 0.02f)], [new(0.036f, 0.04f), new(0.034f, 0.042f)], V3.UnitY, 8);
                Box(0, 0, 0.045f, 0.036f, 0.088f, 0.088f, 0.014f);
                Fine(() => Box(side * 0.014f, 0, 0.05f, 0.02f, 0.07f, 0.06f, 0));
            });
            for (int joint = 1; joint <= 2; joint++)
            {
                Follow(hand + joint);
                In(Body.Rest.Bones[hand + joint], () =>
                {
                    if (s.Detail > 0)
                        Box(0, 0, 0.018f, 0.026f, 0.084f, 0.046f);
                    else
                    {
                        for (int i = 0; i < 4; i++)
                            Box(0, 0.033f - i * 0.0222f, 0.018f, 0.025f, 0.021f, 0.047f, 0.005f);
                    }
                });
            }
            Follow(hand + 3);
            Middling(() => In(Body.Rest.Bones[hand + 3], () => Box(0, 0.006f, 0.026f, 0.024f, 0.024f, 0.066f, 0.009f)));
        }
    }

    void Trousers(bool kneePads, bool pockets, bool holster)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            int leg = side < 0 ? Body.LeftLeg : Body.RightLeg;
            V3 hip = Joint(leg), knee = Joint(leg + 1), ankle = Joint(leg + 2), down = SimMath.Normalize(ankle - knee);
            Func<V3, BoneUse> thigh = Round(leg, leg + 1, 0.075f);
            Follow(p => p.Y > 0.84f ? Shared(leg, Body.Hips, Step(0.9f, 1, p.Y)) : thigh(p));
            Paint(wear.Trousers);
            float g = (girth + 1) / 2;
            Tube(
                [hip + new V3(0, 0.015f, 0), Between(hip, knee, 0.12f), Between(hip, knee, 0.45f), Between(hip, knee, 0.78f), Between(hip, knee, 0.93f),
                    Between(knee, ankle, 0.08f), Between(knee, ankle, 0.25f), Between(knee, ankle, 0.5f), Between(knee, ankle, 0.62f)],
                [new V2(0.08f, 0.09f) * g, new V2(0.097f, 0.108f) * g, new V2(0.101f, 0.11f) * g, new V2(0.084f, 0.092f) * g, new(0.089f, 0.094f),
                    new(0.085f, 0.09f), new(0.086f, 0.093f), new(0.084f, 0.092f), new(0.097f, 0.1f)],
                V3.UnitZ, power: 2.3f);

            if (kneePads)
            {
                Follow(_ => Shared(leg, leg + 1, 0.5f));
                On(knee + V3.UnitZ * 0.078f, V3.UnitZ, -down, () =>
                {
                    Paint(wear.Trim, 0.3f);
                    Box(0, 0, 0, 0.115f, 0.15f, 0.04f, 0.018f);
                    Fine(() => Box(0, 0.01f, 0.02f, 0.08f, 0.09f, 0.025f, 0.012f));
                });
            }
            Follow(leg);
            if (pockets)
            {
                On(Between(hip, knee, 0.5f) + new V3(side * 0.1f * g, 0, 0), V3.UnitZ, hip - knee, () => Middling(() =>
                {
                    Paint(Darker(wear.Trousers, 0.93f));
                    Box(0, -0.02f, -0.02f, 0.045f, 0.17f, 0.15f, 0.015f);
                    Fine(() => Box(side * 0.006f, 0.07f, -0.02f, 0.045f, 0.05f, 0.16f, 0.012f));
                }));
            }
            if (!holster || side < 0)
                continue;
            On(Between(hip, knee, 0.3f) + new V3(0.135f, -0.02f, 0.01f), V3.UnitZ, hip - knee, () => Middling(() =>
            {
                Paint(0x5A4636, 0.3f);
                Box(0, 0, 0, 0.04f, 0.17f, 0.085f, 0.012f);
                Paint(0x4A4F57, 0.5f);
                Fine(() => Box(0, 0.1f, -0.03f, 0.03f, 0.09f, 0.045f));
            }));
            Paint(0x4A3B30);
            Fine(() => Band(Between(hip, knee, 0.33f), Between(hip, knee, 0.37f), new V2(0.113f) * g, V3.UnitZ));
        }
    }

    /// <param name="armband">In the colour that tells friends from afar.</param>
    /// <param name="bare">Rolled up to the elbow.</param>
    void Sleeves(bool armband, bool bare, float width)
    {
        for (int side = -1; side <= 1; side += 2)
        {
            int arm = side < 0 ? Body.LeftShoulder : Body.RightShoulder;
            V3 shoulder = Joint(arm + 1), elbow = Joint(arm + 2), hand = Joint(arm + 3), down = SimMath.Normalize(elbow - shoulder);
            V3 front = V3.UnitZ;
            Func<V3, BoneUse> bend = Round(arm + 1, arm + 2, 0.06f);
            Follow(p => SimMath.Dot(p - shoulder, down) is var t && t < 0.05f ? Shared(arm, arm + 1, Step(-0.07f, 0.045f, t)) : bend(p));
            int cloth = wear.Jacket, dark = wear.Trim, lower = bare ? wear.Skin : cloth;
            V3[] path =
            [
                shoulder + new V3(-side * 0.075f, 0.01f, 0), shoulder + new V3(-side * 0.02f, 0.012f, 0), Between(shoulder, elbow, 0.16f), Between(shoulder, elbow, 0.42f),
                Between(shoulder, elbow, 0.72f), Between(shoulder, elbow, 0.88f), Between(elbow, hand, 0.04f), Between(elbow, hand, 0.16f), Between(elbow, hand, 0.32f),
                Between(elbow, hand, 0.55f), Between(elbow, hand, 0.74f), Between(elbow, hand, 0.8f),
            ];
            V2[] radii =
            [
                new(0.07f, 0.07f), new V2(0.082f, 0.086f) * width, new V2(0.08f, 0.084f) * width, new V2(0.072f, 0.07f) * width, new V2(0.069f, 0.068f) * width,
                new V2(0.063f, 0.062f) * width, new(0.066f, 0.066f), new(0.06f, 0.06f), new(0.064f, 0.064f), new(0.056f, 0.057f), new(0.054f, 0.054f), new(0.06f, 0.06f),
            ];
            if (bare)
            {
                for (int i = 6; i < radii.Length; i++)
                    radii[i] *= 0.84f;
            }
            Tube(path, radii, front, colors: [dark, cloth, cloth, cloth, cloth, dark, lower, lower, lower, lower, lower, lower]);
            Paint(bare ? wear.Leather : wear.Trim);
            Middling(() => Band(Between(elbow, hand, 0.77f), Between(elbow, hand, 0.88f), new V2(0.061f), front));
            if (!armband)
                continue;
            Paint(wear.Accent);
            Band(Between(shoulder, elbow, 0.4f), Between(shoulder, elbow, 0.57f), new V2(0.077f) * width, front);
        }
    }

    static int Darker(int rgb, float factor)
    {
        Rgba c = Rgba.Hex(rgb).Times(factor);
        return c.R << 16 | c.G << 8 | c.B;
    }
}
