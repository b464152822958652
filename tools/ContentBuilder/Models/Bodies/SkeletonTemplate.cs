namespace LastCamp.ContentBuilder;

/// <summary>The node tree that all characters share: bones at rest, and the places where weapons hang.</summary>
static class SkeletonTemplate
{
    /// <summary>
    /// Guns hang beside the pack, barrels down; a blade between pack and back, with the grip above a shoulder.
    /// A pair crosses behind the belt, where a cape covers it.
    /// </summary>
    static (string Name, string Bone, Spot At)[] Mounts =>
    [
        ("W_Hand_L", "LeftHand", Spot.Origin),
        ("W_Back_Gun_1", "Pack", Body.Facing(new V3(0.235f, 0, -0.06f), new V3(0.04f, -1, -0.14f), V3.UnitZ)),
        ("W_Back_Gun_2", "Pack", Body.Facing(new V3(-0.235f, 0, -0.06f), new V3(-0.04f, -1, -0.14f), V3.UnitZ)),
        ("W_Back_Melee_1", "Pack", Body.Facing(new V3(-0.17f, 0.27f, -0.02f), new V3(0.42f, -1, -0.08f), new V3(1, 0.42f, 0))),
        ("W_Back_Melee_2", "Pack", Body.Facing(new V3(0.17f, 0.27f, -0.02f), new V3(-0.42f, -1, -0.08f), new V3(-1, 0.42f, 0))),
        ("W_Waist_Melee_1", "Hips", AtRest(Body.Hips, new V3(0.14f, 1.04f, -0.14f), new V3(-1, -0.35f, 0))),
        ("W_Waist_Melee_2", "Hips", AtRest(Body.Hips, new V3(-0.14f, 1.04f, -0.155f), new V3(1, -0.35f, 0))),
    ];

    static Spot AtRest(int bone, V3 at, V3 ahead) => Body.Facing(at, ahead, V3.UnitY).From(Bones.World(Body.Rest, bone));

    internal static object Make(string name, string path)
    {
        string Below(string bone) => "#" + PathOf(bone);
        var places = new Dictionary<string, object>
        {
            ["rootBone"] = "#" + Bones.Root,
            ["hips"] = Below("Hips"),
            ["spine"] = Below("Spine"),
            ["chest"] = Below("Chest"),
            ["upperChest"] = Below("UpperChest"),
            ["head"] = Below("Head"),
            ["leftHand"] = Below("LeftHand"),
            ["rightHand"] = Below("RightHand"),
            ["leftUpperArm"] = Below("LeftUpperArm"),
            ["rightUpperArm"] = Below("RightUpperArm"),
            ["W_Hand_R"] = Below("W_Hand_R"),
            ["distToHand"] = 1.1f,
        };
        foreach ((string mount, string bone, _) in Mounts)
            places[mount] = $"{Below(bone)}/{mount}";
        return new
        {
            v = 1,
            name,
            layer = (int)ELayer.Player,
            components = new object[]
            {
                new { type = nameof(Animator), set = new { Data = "@" + path } },
                new { type = nameof(BonePos), set = places },
                new { type = nameof(AnimatorIK), set = new { } },
            },
            children = new[] { Make(Bones.Root, Spot.Origin, [Bone(Body.Hips)]) },
        };
    }

    internal static string PathOf(string bone)
    {
        int i = Body.Names.IndexOf(bone);
        string path = bone;
        for (i = Body.Parents[i]; i >= 0; i = Body.Parents[i])
            path = $"{Body.Names[i]}/{path}";
        return $"{Bones.Root}/{path}";
    }

    static object Bone(int bone)
    {
        string name = Body.Names[bone];
        var below = new List<object>();
        for (int i = 0; i < Body.Count; i++)
        {
            if (Body.Parents[i] == bone)
                below.Add(Bone(i));
        }
        foreach (HangingBones.Chain chain in HangingBones.All)
        {
            if (chain.On == bone)
                below.Add(Hung(chain, 0));
        }
        foreach ((string mount, string on, Spot at) in Mounts)
        {
            if (on == name)
                below.Add(Make(mount, at, []));
        }
        return Make(name, Bones.Local(Body.Rest, bone), below);
    }

    static object Hung(HangingBones.Chain chain, int i)
    {
        int bone = chain.Start + i;
        Spot at = HangingBones.World(bone).From(HangingBones.World(i == 0 ? chain.On : bone - 1));
        return Make(HangingBones.Name(bone), at, i + 1 < chain.Bones ? [Hung(chain, i + 1)] : []);
    }

    static object Make(string name, Spot at, List<object> children)
    {
        V3 euler = SimMath.ReadEuler(at.Turn);
        return new { name, layer = (int)ELayer.Player, pos = new[] { at.At.X, at.At.Y, at.At.Z }, euler = new[] { euler.X, euler.Y, euler.Z }, children };
    }
}
