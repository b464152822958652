namespace LastCamp.Game.Battle;

/// <summary>Words in the names of map nodes that tell the sides apart.</summary>
public static class Constants
{
    public const string RedTeamPrefix = "Red";
    public const string BlueTeamPrefix = "Blue";
    public const string FreeTeamPrefix = "Free";
}
