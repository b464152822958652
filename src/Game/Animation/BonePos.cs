namespace LastCamp.Game.Animation;

/// <summary>The places on a body where weapons hang.</summary>
public class BonePos : Component
{
    public Node? W_Hand_R;
    public Node? W_Hand_L;
    public Node? W_Back_Melee_1;
    public Node? W_Back_Melee_2;
    public Node? W_Back_Gun_1;
    public Node? W_Back_Gun_2;
    public Node? leftHand;

    /// <summary>On a body that stands in a test map: the character to make of it; 0 for the plain one.</summary>
    public int characterId;
}
