namespace LastCamp.Game.Ui;

/// <summary>The safe zone as the HUD shows it to the watched fighter. Places and lengths are in metres.</summary>
[AutoRegistLua]
public sealed class HudRing
{
    /// <summary>A ring is known.</summary>
    public bool Known { get; private set; }

    /// <summary>The ring that counts now, from 1, and how many there are.</summary>
    public int Number { get; private set; }

    public int Count { get; private set; }
    public bool Closing { get; private set; }

    /// <summary>The last one has closed.</summary>
    public bool Over { get; private set; }

    /// <summary>Seconds until it begins to close or, once it does, until it has closed; and how long that takes in all.</summary>
    public float Rest { get; private set; }

    public float Whole { get; private set; }

    /// <summary>What a second outside costs.</summary>
    public int Harm { get; private set; }

    // The wall as it stands, and the next safe place
    public float WallX { get; private set; }
    public float WallZ { get; private set; }
    public float WallRadius { get; private set; }
    public float SafeX { get; private set; }
    public float SafeZ { get; private set; }
    public float SafeRadius { get; private set; }

    /// <summary>How far the fighter has to go into the next safe place, or back inside the wall; 0 where he is safe.</summary>
    public int Away { get; private set; }

    /// <summary>He stands outside the wall.</summary>
    public bool Outside { get; private set; }

    /// <summary>The direction to the middle of that, in degrees clockwise from north.</summary>
    public float Bearing { get; private set; }

    internal void Take(PoisonCircle? zone, HudFighter fighter)
    {
        Known = zone is { Status: not PoisonCircleStatus.None };
        (Away, Outside) = (0, false);
        if (!Known)
            return;
        PoisonCircleParameters stage = zone!.parameters[zone.CurrentIndex];
        (Number, Count) = (zone.CurrentIndex, zone.parameters.Count - 1);
        (Closing, Over) = (zone.Status == PoisonCircleStatus.Shrink, zone.IsOver);
        (Rest, Whole) = (MathF.Max(zone.StatusRestTime, 0), MathF.Max(zone.StatusKeepTime, 1));
        Harm = stage.Damage;
        (WallX, WallZ, WallRadius) = (zone.OutterCenter.X, zone.OutterCenter.Z, zone.OutterRadius);
        (SafeX, SafeZ, SafeRadius) = (zone.InnerCenter.X, zone.InnerCenter.Z, zone.InnerRadius);
        if (fighter.Out)
            return;
        V2 here = new(fighter.X, fighter.Z), toWall = new V2(WallX, WallZ) - here;
        Outside = toWall.Length() >= WallRadius;
        (V2 way, float radius) = Outside ? (toWall, WallRadius) : (new V2(SafeX, SafeZ) - here, SafeRadius);
        Away = (int)MathF.Ceiling(MathF.Max(way.Length() - radius, 0));
        Bearing = MathF.Atan2(way.X, way.Y) / SimMath.Radians;
    }
}
