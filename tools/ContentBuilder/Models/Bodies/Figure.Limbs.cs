/*
 * Draws arms, hands, legs and boots, and what is strapped to the thighs and knees. Points are
 * taken from the joints of the body at rest, and Follow says which bones move the marks that come
 * after it, so it must be called before each piece that bends differently. Bones of a limb are
 * numbered in a row from its root, which is why code adds 1, 2 or 3 to reach the next joint. Cloth
 * grows with Hips, while boots and hands keep their size.
 */
namespace LastCamp.ContentBuilder;

sealed partial class Figure
{
    /// <summary>
    /// The arm starts one bone after the shoulder; elbow and hand are the next two, as Sleeves
    /// counts on.
    /// </summary>
    static int UpperArm(int side) => (side < 0 ? Body.LeftShoulder : Body.RightShoulder) + 1;

    static void BothLegs(Action<int, int> draw) => BothSides(side => draw(side, side < 0 ? Body.LeftLeg : Body.RightLeg));

    void Boots() => BothLegs((side, leg) =>
    {
        V3 knee = Joint(leg + 1), ankle = Joint(leg + 2);
        Follow(Round(leg + 1, leg + 2, 0.05f));
        Paint(wear.Boots, 0.25f);
        // The shaft starts at 0.55 of the shin and the trousers end at 0.58, so the cloth
        // disappears into the boot. Move one and the other must follow.
        Tube([Between(knee, ankle, 0.55f), Between(knee, ankle, 0.8f), ankle, ankle - new V3(0, 0.04f, 0)], [new(0.072f, 0.078f), new(0.063f, 0.07f), new(0.061f, 0.074f), new(0.06f, 0.074f)], V3.UnitZ, power: 2.3f);
        Paint(Darker(wear.Boots, 1.25f));
        Middling(() => Band(Between(knee, ankle, 0.56f), Between(knee, ankle, 0.68f), new V2(0.081f, 0.087f), V3.UnitZ, power: 2.3f));
        // From here on the marks belong to the foot, not the shin: between z 0.08 and 0.16 the
        // hold passes to the toe bone, so the boot bends at the ball.
        Follow(p => Shared(leg + 2, leg + 3, Step(0.08f, 0.16f, p.Z)));
        V3 At(float y, float z) => new(side * 0.1f, y, z);
        int toes = Darker(wear.Boots, 0.8f), upper = wear.Boots;
        Paint(upper, 0.25f);
        // This tube runs along the foot from heel to tip, so its sizes are half width and half
        // height. Points, sizes and colours go together one to one, seven of each, and the darker
        // toe cap starts at the fourth.
        Tube([At(0.07f, -0.088f), At(0.075f, -0.06f), At(0.082f, 0.04f), At(0.066f, 0.11f), At(0.06f, 0.165f), At(0.054f, 0.195f), At(0.048f, 0.206f)],
            [new(0.04f, 0.042f), new(0.058f, 0.055f), new(0.062f, 0.062f), new(0.067f, 0.046f), new(0.062f, 0.04f), new(0.048f, 0.032f), new(0.028f, 0.02f)],
            V3.UnitY, 10, 2.8f, [upper, upper, upper, toes, toes, toes, toes]);
        Paint(wear.Soles);
        // Half a length of 0.15 round z 0.058 reaches from -0.092 to 0.208, just past the upper at
        // both ends.
        Middling(() => Tube([At(0, 0.058f), At(0.034f, 0.058f)], [new(0.068f, 0.15f), new(0.071f, 0.153f)], V3.UnitZ, 14, 3.2f));
        Paint(Brass);
        Fine(() =>
        {
            // Three bars go down the front at 0.172, 0.145 and 0.118. The square of i pushes them
            // forward by 0, 0.006 and 0.024, along the curve of the instep.
            for (int i = 0; i < 3; i++)
                Box(side * 0.1f, 0.172f - i * 0.027f, 0.07f + i * i * 0.006f, 0.052f, 0.009f, 0.014f, 0);
        });
    });

    void Hands()
    {
        for (int side = -1; side <= 1; side += 2)
        {
            int hand = side < 0 ? LeftHand : RightHand;
            Follow(hand);
            Paint(wear.Gloves, 0.1f);
            // Hands are drawn in the space of each bone at rest, so the same numbers serve both
            // sides; only the plate on the back of the hand needs side.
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
                    // Away from the finest level one box stands for all four fingers. Up close
                    // they are 0.021 broad and 0.0222 apart, which leaves a thin gap between them.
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

    void Trousers() => BothLegs((_, leg) =>
    {
        V3 hip = Joint(leg), knee = Joint(leg + 1), ankle = Joint(leg + 2);
        Func<V3, BoneUse> thigh = Round(leg, leg + 1, 0.075f);
        // Above 0.84 the cloth starts to share its hold with the hips, from 0.88 to 1, so the top
        // of the leg does not tear from the trunk; below, thigh and shin share it round the knee.
        Follow(p => p.Y > 0.84f ? Shared(leg, Body.Hips, Step(0.88f, 1, p.Y)) : thigh(p));
        Paint(wear.Trousers);
        Tube(
            [hip + new V3(0, 0.02f, 0), Between(hip, knee, 0.14f), Between(hip, knee, 0.45f), Between(hip, knee, 0.78f), Between(hip, knee, 0.93f),
                Between(knee, ankle, 0.08f), Between(knee, ankle, 0.26f), Between(knee, ankle, 0.48f), Between(knee, ankle, 0.58f)],
            [.. new V2[] { new(0.072f, 0.1f), new(0.098f, 0.118f), new(0.102f, 0.113f), new(0.086f, 0.094f), new(0.083f, 0.09f), new(0.08f, 0.087f), new(0.085f, 0.094f), new(0.091f, 0.097f), new(0.07f, 0.076f) }.Select(r => r * Hips)],
            V3.UnitZ, 12, 2.2f);
    });

    void KneePads() => BothLegs((_, leg) =>
    {
        V3 knee = Joint(leg + 1);
        // Half thigh and half shin, so the stiff pad turns by half the bend and stays before the
        // knee. The strap below bends as the trousers do, since it lies on them.
        Follow(_ => Shared(leg, leg + 1, 0.5f));
        Paint(wear.Vest, 0.3f);
        Dome(knee + V3.UnitZ * 0.066f * Hips, new V3(0.066f, 0.086f, 0.046f), rings: 5, sides: 10, power: 2.8f);
        Follow(Round(leg, leg + 1, 0.075f));
        Paint(DarkLeather);
        Fine(() => Band(Between(knee, Joint(leg + 2), 0.06f), Between(knee, Joint(leg + 2), 0.13f), new V2(0.086f, 0.093f) * Hips, V3.UnitZ, 12, 2.2f));
    });

    /// <summary>
    /// Puts z outwards from the leg and y up towards the hip, at the share "down" of the way to the
    /// knee. The offset of 0.102 is the half width of the trousers there, scaled alike. The paint
    /// is the caller's, and Follow stays on the thigh afterwards.
    /// </summary>
    void OnThigh(int side, float down, Action draw)
    {
        int leg = side < 0 ? Body.LeftLeg : Body.RightLeg;
        Follow(leg);
        On(Between(Joint(leg), Joint(leg + 1), down) + new V3(side * 0.102f * Hips, 0, 0), V3.UnitX * side, Joint(leg) - Joint(leg + 1), () => Middling(draw));
    }

    void Pockets()
    {
        Paint(Darker(wear.Trousers, 0.95f));
        BothSides(side => OnThigh(side, 0.52f, () => Pouch(0.125f, 0.15f, 0.04f)));
    }

    void Holster()
    {
        OnThigh(1, 0.4f, () =>
        {
            Paint(wear.Leather, 0.3f);
            Box(0, 0, 0.018f, 0.085f, 0.17f, 0.04f, 0.012f);
            Paint(Steel, 0.5f);
            Fine(() => Box(0.02f, 0.1f, 0.018f, 0.045f, 0.08f, 0.028f));
        });
        V3 hip = Joint(Body.RightLeg), knee = Joint(Body.RightLeg + 1);
        Paint(DarkLeather);
        // Drawn in the body's space, after OnThigh has returned, but still bound to the right
        // thigh by the Follow made there. It is 0.005 thicker than the trousers.
        Fine(() => Band(Between(hip, knee, 0.4f), Between(hip, knee, 0.47f), new V2(0.107f, 0.118f) * Hips, V3.UnitZ, 12, 2.2f));
    }

    /// <summary>Each has a band in the colour that tells friends from afar.</summary>
    /// <param name="bare">Rolled up to the elbow.</param>
    void Sleeves(bool bare) => BothSides(side =>
    {
        int arm = UpperArm(side);
        V3 shoulder = Joint(arm), elbow = Joint(arm + 1), hand = Joint(arm + 2);
        V3 Upper(float t) => Between(shoulder, elbow, t);
        V3 Lower(float t) => Between(elbow, hand, t);
        V2 Thick(float radius) => new(radius * Hips);
        V2 Slim(float radius) => Thick(bare ? radius * 0.8f : radius);
        Follow(Round(arm, arm + 1, 0.06f));
        int cloth = wear.Jacket, lower = bare ? wear.Skin : cloth;
        Paint(cloth);
        // Starts at -0.24, inside the trunk, so that no hole shows at the shoulder. Twelve points,
        // sizes and colours belong together. When bare, the colour turns to skin between 0.72 and
        // 0.88, under the rolled band, and Slim makes the forearm a fifth thinner.
        Tube(
            [Upper(-0.24f), Upper(-0.2f), Upper(-0.1f), Upper(0.08f), Upper(0.42f), Upper(0.72f), Upper(0.88f), Lower(0.04f), Lower(0.16f), Lower(0.34f), Lower(0.6f), Lower(0.84f)],
            [Thick(0.015f), Thick(0.044f), Thick(0.069f), Thick(0.081f), Thick(0.075f), Thick(0.069f), Thick(0.064f), Slim(0.065f), Slim(0.064f), Slim(0.066f), Slim(0.058f), Slim(0.05f)],
            V3.UnitZ, 12, colors: [cloth, cloth, cloth, cloth, cloth, cloth, lower, lower, lower, lower, lower, lower]);
        Paint(wear.Trim);
        if (bare)
            Middling(() => Band(Upper(0.76f), Upper(0.92f), Thick(0.075f), V3.UnitZ, 12));
        Paint(bare ? wear.Leather : wear.Trim);
        Middling(() => Band(Lower(0.72f), Lower(0.9f), Slim(0.06f), V3.UnitZ, 12));
        Paint(wear.Accent);
        // Stays outside Middling, unlike the other bands, because it must be seen from afar.
        Band(Upper(0.44f), Upper(0.59f), Thick(0.079f), V3.UnitZ, 12);
    });
}
