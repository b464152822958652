using System.Collections.Immutable;

namespace LastCamp.Game.Animation;

public sealed partial class AvatarSystem
{
    const float Thickness = 0.02f, Friction = 0.3f;

    static ImmutableArray<(Hanging Kind, float Damping, float Elasticity, float Stiffness, float Gravity)> Swings { get; } =
    [
        (Hanging.ScarfEnd, 0.1f, 0.035f, 0.05f, 0.0016f),
        (Hanging.ScarfTip, 0.12f, 0.05f, 0.1f, 0.0016f),
        (Hanging.CoatLeft, 0.16f, 0.1f, 0.55f, 0.0014f),
        (Hanging.CoatRight, 0.16f, 0.1f, 0.55f, 0.0014f),
        (Hanging.Cape, 0.08f, 0.12f, 0.62f, 0.0018f),
        (Hanging.Tail, 0.08f, 0.05f, 0.2f, 0.0014f),
        (Hanging.Antenna, 0.04f, 0.16f, 0.75f, 0),
    ];

    /// <summary>The limbs that cloth must not go through, as capsules from their joint on. A coat is cut round the hips, so only legs push it.</summary>
    static ImmutableArray<(string Bone, float Length, float Radius, bool Coat, bool Others)> Limbs { get; } =
    [
        ("Hips", 0.15f, 0.165f, false, true),
        ("Chest", 0.2f, 0.165f, false, true),
        ("LeftUpperLeg", 0.42f, 0.11f, true, true),
        ("RightUpperLeg", 0.42f, 0.11f, true, true),
        ("LeftLowerLeg", 0.3f, 0.085f, true, false),
        ("RightLowerLeg", 0.3f, 0.085f, true, false),
    ];

    /// <summary>Lets everything swing that hangs on this body now.</summary>
    internal void Hang(List<SpringBoneEntity> chains)
    {
        if (!HasParts || !root)
            return;
        List<SkinnedRenderer> worn = ListPool<SkinnedRenderer>.Get();
        root!.AllBelow(worn, inactive: true);
        foreach ((Hanging kind, float damping, float elasticity, float stiffness, float gravity) in Swings)
        {
            if (!GetBones().TryGetValue($"{kind}0", out Node? first) || !worn.Exists(skin => Array.Exists(skin.Bones, bone => bone?.IsBelow(first) == true)))
                continue;
            var chain = new SpringBoneEntity();
            chain.SetData(new SpringBoneData
            {
                m_Root = first,
                m_Damping = damping,
                m_Elasticity = elasticity,
                m_Stiffness = stiffness,
                m_Friction = Friction,
                m_Radius = Thickness,
                m_EndLength = 1,
                m_Gravity = new V3(0, -gravity, 0),
                m_Colliders = LimbsFor(kind is Hanging.CoatLeft or Hanging.CoatRight),
            }, root!);
            chains.Add(chain);
        }
        ListPool<SkinnedRenderer>.Release(worn);
    }

    List<SpringBoneColliderEntity> LimbsFor(bool coat)
    {
        List<SpringBoneColliderEntity> found = [];
        foreach ((string name, float length, float radius, bool holdsCoat, bool holdsOthers) in Limbs)
        {
            if (!(coat ? holdsCoat : holdsOthers) || !GetBones().TryGetValue(name, out Node? bone))
                continue;
            SpringBoneColliderEntity limb = bone.Get<SpringBoneColliderEntity>() ?? bone.Add<SpringBoneColliderEntity>();
            limb.m_Direction = SpringBoneColliderEntity.Direction.X;
            (limb.m_Center, limb.m_Radius, limb.m_Height) = (new V3(length / 2, 0, 0), radius, length + radius * 2);
            found.Add(limb);
        }
        return found;
    }
}
