namespace LastCamp.Game.Bots;

/// <summary>An authored behaviour tree: what a bot checks and does, in which order.</summary>
public sealed class BotTree : Record
{
}
