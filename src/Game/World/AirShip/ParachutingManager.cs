namespace LastCamp.Game.World;

/// <summary>Owns the battle's air ship and knows who may jump.</summary>
[AutoRegistLua]
public sealed class ParachutingManager : ComponentSingleton<ParachutingManager>
{
    /// <summary>The ship in the air.</summary>
    public AirShip? Ship { get; private set; }

    /// <summary>The ship is over the map and its doors are open.</summary>
    public bool Parachutable => Ship?.Status == AirShipStatus.Parachuting;

    protected override void OnDispose() => DestroyAirShip();

    public void CreateAirShip(V3 startPos, V3 endPos, float speed)
    {
        DestroyAirShip();
        Ship = new Node("AirShip").Add<AirShip>();
        Ship.initData(startPos, endPos, speed);
        if (GameSettings.IsServerPort)
            return;
        EventCenter.sendForLua(SystemEvent.ON_AIR_SHIP_CREATE);
        TextDisplay.Instance?.Init();
    }

    public void DestroyAirShip()
    {
        if (Ship is not { } ship)
            return;
        Ship = null;
        ship.BeforeDestroy();
        ship.Node.DestroyNow();
        if (!GameSettings.IsServerPort)
            EventCenter.sendForLua(SystemEvent.ON_AIR_SHIP_DESTROY);
    }

    public void PlayerBoard(int pvpId, int seatId) => Ship?.BoradPlayer(pvpId, seatId);
    public void PlayerRemoveFromShip(int pvpId) => Ship?.RemovePlayer(pvpId);

    /// <summary>Whether this player may jump now by his own will.</summary>
    public bool IsPlayerParachutable(Player player) =>
        Parachutable && !Dives(player) && player.Info is { } info && (!HasCompany(info) || !Follows(info));

    /// <summary>Whether the player's jump hangs on his leader's.</summary>
    public bool IsPlayerBreakFollow(Player player) => player.charData.currentBaseAction switch
    {
        GameEnum.ActionLabel.Parachuting => false,
        GameEnum.ActionLabel.ParachutingFollow => true,
        _ => player.Info is { } info && HasCompany(info) && Follows(info),
    };

    /// <summary>What the watched player can do: 0 nothing, 1 jump, 2 stop following.</summary>
    public int GetParachutingStatus()
    {
        if (!Parachutable || CameraManager.Instance?.target is not Player player)
            return 0;
        if (player.GetCurStateID() != GameEnum.CharState.Char_AirShip)
            return player.charData.currentBaseAction == GameEnum.ActionLabel.ParachutingFollow ? 2 : 0;
        return player.Info is not { } info ? 0 : Follows(info) ? 2 : 1;
    }

    /// <summary>Whether the player is on his way down from the ship.</summary>
    public static bool Dives(Player player) =>
        player.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow;

    static bool Follows(PlayerBattleInfo info) => !info.IsLeader && info.FollowParachut;
    static bool HasCompany(PlayerBattleInfo info) => BattleData.Instance.GetCamp(info.Camp) is { players.Count: > 1 };
}
