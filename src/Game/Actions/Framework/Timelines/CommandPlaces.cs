namespace LastCamp.Game.Actions.Framework;

/// <summary>Where timelines place effects and special objects, by the numbers that events use.</summary>
static class CommandPlaces
{
    internal const int Here = 0, OwnNode = 1, FocusTargetsPart = 6;

    const float GroundReach = 20;
    const float AboveGround = 0.01f;

    static V3 Up => new(0, 1, 0);

    /// <summary>The bone of a number, or null.</summary>
    internal static HumanBone? BoneOf(int type) => type switch
    {
        2 => HumanBone.RightHand,
        3 => HumanBone.LeftHand,
        4 => HumanBone.Head,
        5 => HumanBone.Chest,
        7 => HumanBone.LeftToes,
        8 => HumanBone.RightToes,
        9 => HumanBone.UpperChest,
        _ => null,
    };

    internal static bool IsMount(int type) => type is >= 11 and <= 16;

    /// <summary>The weapon mount of a number on a player's body, or null.</summary>
    internal static Node? MountOf(Player player, int type)
    {
        if (player.bonePos is not { } mounts)
            return null;
        return type switch
        {
            11 => mounts.W_Hand_R,
            12 => mounts.W_Hand_L,
            13 => mounts.W_Back_Melee_1,
            14 => mounts.W_Back_Melee_2,
            15 => mounts.W_Back_Gun_1,
            16 => mounts.W_Back_Gun_2,
            _ => null,
        };
    }

    /// <summary>At the object, facing as it does.</summary>
    internal static void PutAt(Node node, ObjBase who, float raised = 0)
    {
        node.Position = who.nodeTrans.Position + Up * raised;
        node.Forward = who.nodeTrans.Forward;
    }

    /// <summary>At the point that the timeline has chosen.</summary>
    internal static void PutAtChosenPoint(Node node, ObjBase who)
    {
        node.Position = who.objData.AFC_Pos;
        node.Forward = who.nodeTrans.Forward;
    }

    /// <summary>Down to the ground below; over a chasm it stays.</summary>
    internal static void DropToGround(Node node)
    {
        if (PhysicsHelper.Raycast(node.Position, -Up, out Hit hit, GroundReach, LayerHelper.GetGroundLayerMask()))
            node.Position = hit.Point + Up * AboveGround;
    }
}
