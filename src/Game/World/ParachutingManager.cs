namespace LastCamp.Game.World;

/// <summary>Flies the air ship over the map and lets players jump.</summary>
public class ParachutingManager
{
    public static ParachutingManager? Instance => Peer.Current.Find<ParachutingManager>();

    /// <summary>The node of the ship in the air.</summary>
    public Node? Ship;

    /// <summary>The ship is over the map and its doors are open.</summary>
    public bool Parachutable;

    public bool IsPlayerParachutable(Player player) => Parachutable;
    public bool IsPlayerBreakFollow(Player player) => false;
    public void PlayerRemoveFromShip(int pvpId) { }
}
