namespace LastCamp.Game.World;

/// <summary>Drops boxes from the sky.</summary>
public class AirDropManager : ComponentSingleton<AirDropManager>
{
    public void CreatAirBox(V3 position) { }
}
