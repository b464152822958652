namespace LastCamp.Game.Actions.Framework;

/// <summary>Shape of a melee hit test. A fan never hits.</summary>
public enum HitType
{
    Box = 0,
    Round = 1,
    FanShape = 2,
}
