namespace LastCamp.Game.World;

/// <summary>A crate that an air drop brings.</summary>
public class AirBox : BattleBuilding
{
    public const float MaxUpSpeed = 0.5f;
}
