namespace LastCamp.Game.GameData;

/// <summary>A program's data tables, as far as they are built, and the text that they are built from.</summary>
sealed partial class ExcelStore
{
    internal string Text = "";
}
