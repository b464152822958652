namespace LastCamp.Game.Objects;

/// <summary>On a ladder or a wall: no gravity, no weapons in hand, the body faces where the way leads.</summary>
public abstract class TraversalState(StateMachine<Character> machine, int id) : CharacterState(machine, id)
{
    bool lockForward;

    protected void Begin()
    {
        lockForward = Data.LockedForwardMove;
        Data.LockedForwardMove = false;
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        SetFree(false);
    }

    protected void PutWeaponsAway() => Owner?.weaponSystem.UnEquipWeapon();

    public override void Leave()
    {
        Data.LockedForwardMove = lockForward;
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
