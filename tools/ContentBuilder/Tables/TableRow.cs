namespace LastCamp.ContentBuilder;

/// <summary>A row ready to be written: one value a column, in the order of the game's row class.</summary>
/// <param name="Key">The first column: a whole number or a text.</param>
sealed record TableRow(object Key, object[] Values, Place At);
