namespace LastCamp.Game.Ui;

/// <summary>The way from the air ship to the ground, as the HUD shows it. Places and heights are in metres.</summary>
[AutoRegistLua]
public sealed class HudFlight
{
    const float Deepest = 1024;

    /// <summary>The watched fighter still sits in the ship.</summary>
    public bool Aboard { get; private set; }

    /// <summary>He falls, or hangs on his parachute.</summary>
    public bool Dives { get; private set; }

    public bool OnGround => !Aboard && !Dives;

    /// <summary>The own player may jump: the doors are open, and nobody leads his jump.</summary>
    public bool MayJump { get; private set; }

    /// <summary>The own player jumps and flies with his leader, and may break off.</summary>
    public bool Follows { get; private set; }

    /// <summary>Seconds until the doors open; 0 once they are.</summary>
    public float DoorsWait { get; private set; }

    /// <summary>Seconds until everybody is pushed out.</summary>
    public float Rest { get; private set; }

    public int Height { get; private set; }

    /// <summary>There is a ship in the air.</summary>
    public bool HasShip { get; private set; }

    // Where people may jump, and the ship itself
    public float FromX { get; private set; }
    public float FromZ { get; private set; }
    public float ToX { get; private set; }
    public float ToZ { get; private set; }
    public float ShipX { get; private set; }
    public float ShipZ { get; private set; }

    internal void Take(Player? watched, bool isOwn)
    {
        Aboard = watched?.GetCurStateID() == GameEnum.CharState.Char_AirShip;
        Dives = !Aboard && watched?.charData.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow;
        MayJump = Aboard && isOwn && ParachutingManager.Instance!.IsPlayerParachutable(watched!);
        Follows = !OnGround && isOwn && ParachutingManager.Instance!.IsPlayerBreakFollow(watched!);
        TakeShip(ParachutingManager.Instance?.Ship);
        if (!Dives)
            return;
        V3 at = watched!.nodeTrans.Position;
        bool hits = PhysicsHelper.Raycast(at, new V3(0, -1, 0), out Hit ground, Deepest, LayerHelper.GetParachutingLayerMask());
        Height = (int)MathF.Max(hits ? at.Y - ground.Point.Y : at.Y, 0);
    }

    void TakeShip(AirShip? ship)
    {
        HasShip = ship is not null;
        if (ship is null)
            return;
        (FromX, FromZ) = (ship.ParachutingStartPoint.X, ship.ParachutingStartPoint.Z);
        (ToX, ToZ) = (ship.ParachutingEndPoint.X, ship.ParachutingEndPoint.Z);
        (ShipX, ShipZ) = (ship.Node.Position.X, ship.Node.Position.Z);
        DoorsWait = MathF.Max(ship.ParachutingStartTime - ship.MovedTime, 0);
        Rest = MathF.Max(ship.ParachutingEndTime - ship.MovedTime, 0);
    }
}
