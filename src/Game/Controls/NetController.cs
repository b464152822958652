namespace LastCamp.Game.Controls;

/// <summary>Holds the place of somebody who plays elsewhere: their commands come with the battle's frames.</summary>
public sealed class NetController : Controller;
