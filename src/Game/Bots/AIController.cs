namespace LastCamp.Game.Bots;

/// <summary>Holds a character for a bot's mind, which acts by the same commands as a person.</summary>
public sealed class AIController : Controller;
