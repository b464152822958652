namespace LastCamp.Game.Combat;

public sealed partial class Weapon_GunData
{
    /// <summary>The model has loaded: finds the places that the arms reach for.</summary>
    public void OnEquip()
    {
        if (!GameSettings.IsServerPort && HandIKTarget == null)
        {
            HandIKTarget = Node.Child(nameof(HandIKTarget));
            if (HandIKTarget == null)
            {
                HandIKTarget = new Node(nameof(HandIKTarget), Node);
                SetHandIKTarget(false);
            }
        }
        if (AimReference == null)
            AimReference = Node.Child(nameof(AimReference)) ?? new Node(nameof(AimReference), Node) { LocalPosition = AimRefLocalPosition };
    }

    /// <summary>Puts the left hand where it belongs while aiming or resting.</summary>
    public void SetHandIKTarget(bool isAim)
    {
        if (GameSettings.IsServerPort || HandIKTarget == null || weapon is not { ownerPlayer: { } owner })
            return;
        if (isAim)
        {
            HandIKTarget!.LocalPosition = FireHandIKPosition / weapon.GetScale();
            HandIKTarget.LocalRotation = SimMath.Euler(FireHandIKRotation);
            return;
        }
        int character = owner.charData.charId;
        HandIKTarget!.LocalPosition = MathHelper.ArrayToVector3(AnimHelper.GetIdleHandIKPosition(character, GunLinkType));
        HandIKTarget.LocalRotation = SimMath.Euler(MathHelper.ArrayToVector3(AnimHelper.GetIdleHandIKRotation(character, GunLinkType)));
    }
}
