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

    // Where a held gun reaches from (right, up, ahead), and how far.
    public V3 castRelativeOrigin_Stand = new(0.26f, 1.8f, 0);
    public V3 castRelativeOrigin_Crouch = new(0.26f, 1.08f, 0);
    public float distToHand = 1.1f;

    /// <summary>On a body that stands in a test map: the character to make of it; 0 for the plain one.</summary>
    public int characterId;
}
