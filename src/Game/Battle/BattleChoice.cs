namespace LastCamp.Game.Battle;

/// <summary>Checks what somebody typed who starts a battle by hand.</summary>
public static class BattleChoice
{
    /// <summary>Why there is no such battle; null when there is. Map 0 is the first of the mode.</summary>
    public static string? WhyNot(int mode, int map, int botLevel) =>
        Missing("mode", mode, ExcelData.Match.Values.Where(static row => row.MaxTeamCount > 1).Select(static row => row.ModeId))
        ?? (map == 0 ? null : Missing("map", map, ExcelData.Map.Keys))
        ?? Missing("level", botLevel, ExcelData.AILevel.Keys);

    static string? Missing(string what, int chosen, IEnumerable<int> known) =>
        known.Contains(chosen) ? null : $"There is no {what} {chosen} for battles, only {string.Join(", ", known)}.";
}
