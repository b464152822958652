namespace LastCamp.Game.Combat;

/// <summary>A shield that stands between its owner and the shots.</summary>
public class Shield : SpecialActionObj;
