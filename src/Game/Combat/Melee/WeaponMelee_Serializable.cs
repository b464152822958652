namespace LastCamp.Game.Combat;

/// <summary>What designers write about one melee weapon model: how it hits, and which actions its attacks start.</summary>
public sealed class WeaponMelee_Serializable : Record
{
    public int ItemId;

    /// <summary>The model's name, by which the weapon finds its record.</summary>
    public new string Name = "";
    public GameEnum.ItemType itemType = GameEnum.ItemType.Melee;
    public GameEnum.Weapon_MeleeType Weapon_MeleeType = GameEnum.Weapon_MeleeType.Sword;
    public float DamageRange = 6;
    public float AutoFindTagRange = 10;
    public float SwitchWeaponTime = 0.5f;
    public int Damage = 40;
    public float MoveSpeedRate = 1;

    /// <summary>The action that the fire button starts on the ground.</summary>
    public string NormalAttackActionLabel = "Attack_Sword_01";
    public string NormalAirAttackActionLabel = "AirAttack_Sword_01";
    public V3 SphereColCenter;
    public float SphereColRadius = 1;
    public V3 BoxCenter;
    public V3 BoxSize;
}
