namespace LastCamp.Game.Objects;

/// <summary>On a ladder or a wall: no gravity, no weapons in hand, the body faces where the way leads.</summary>
public abstract class TraversalState(StateMachine<Character> machine, int id) : CharacterState(machine, id)
{
    protected void Begin()
    {
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        // On the server a hook may still pull him. It would set him free as it ends, so that comes first.
        if (Char.GetSkillPart().currentBaseAction is Grappling pull)
            pull.SwitchOut();
        SetFree(false);
    }

    protected void PutWeaponsAway() => Owner?.weaponSystem.UnEquipWeapon();

    public override void Leave()
    {
        SetFree(true);
        Owner?.weaponSystem.EquipWeapon();
    }

    void SetFree(bool free)
    {
        MovePart move = Char.GetMovePart();
        move.faceToRotation = free;
        move.useGravityPower = free;
    }
}
