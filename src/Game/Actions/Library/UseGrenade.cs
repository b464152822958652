namespace LastCamp.Game.Actions.Library;

/// <summary>Throws a grenade.</summary>
public class UseGrenade : ActionBase
{
    /// <summary>The pin is out, and the grenade still in the hand.</summary>
    public bool Ready => false;
}
