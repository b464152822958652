namespace LastCamp.Game.Battle;

/// <summary>The record of one side of a battle.</summary>
public class CampBattleInfo
{
    public readonly Dictionary<string, PlayerBattleInfo> players = [];
}
