namespace LastCamp.Game.Combat;

/// <summary>An attachment to aim through.</summary>
public sealed class Scope : Slot
{
    public Scope() => charType = GameEnum.ObjType.Scope;
}
