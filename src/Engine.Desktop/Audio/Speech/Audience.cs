namespace LastCamp.Engine.Desktop;

/// <summary>Who may hear the player; null is everybody whom the camp lets. Each new list has a higher number, by which the camp tells the latest.</summary>
sealed record Audience(ushort Number, ulong[]? Hearers);
