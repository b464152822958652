namespace LastCamp.Game.DevTools;

/// <summary>Counts the places for boxes.</summary>
public sealed class ALLBoxPoint : LootPoints<BoxsRefresh>;
