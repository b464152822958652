namespace LastCamp.Game.World;

/// <summary>Where on its way the air ship is.</summary>
[AutoRegistLua]
public enum AirShipStatus
{
    FlyIn = 0,

    /// <summary>The doors are open.</summary>
    Parachuting = 1,

    FlyOut = 2,
}
