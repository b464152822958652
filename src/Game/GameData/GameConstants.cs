namespace LastCamp.Game.GameData;

/// <summary>The values behind <see cref="GameConfig"/> of one running program.</summary>
sealed class GameConstants
{
    internal int ComboFrameInterval;
    internal int NormalKillScore;
    internal int SevereWoundScore;
    internal int SlightWoundScore;
    internal int SkillKillScore;
    internal float ExhibitionHerotime;
    internal int MaxReconnectedFrame;
    internal int MaxRoyaleReconnectedFrame;
    internal int EmptyBattleExitFrame;

    bool initialized;

    /// <summary>Works the constants out once. A missing source leaves it and all that follow at 0, and is reported.</summary>
    internal void Initialize()
    {
        if (initialized)
            return;
        initialized = true;

        int frames = GameSettings.Instance.FixFrameRate;
        _ = FromBattle(8, 0, frames, out ComboFrameInterval)
            && FromBattle(5, 0, 1, out NormalKillScore)
            && FromBattle(5, 1, 1, out SevereWoundScore)
            && FromBattle(5, 2, 1, out SlightWoundScore)
            && FromBattle(5, 3, 1, out SkillKillScore)
            && Battle(24, 0, out ExhibitionHerotime)
            && FromGlobal(5, 0, frames, out MaxReconnectedFrame)
            && FromGlobal(5, 1, frames, out MaxRoyaleReconnectedFrame)
            && FromGlobal(21, 0, frames, out EmptyBattleExitFrame);
    }

    static bool FromBattle(int row, int index, int factor, out int value)
    {
        bool found = Battle(row, index, out float number);
        value = (int)(number * factor);
        return found;
    }

    static bool Battle(int row, int index, out float value)
    {
        float[]? para = ExcelData.BattleConfig.Find(row)?.Para;
        bool found = para is not null && index < para.Length;
        value = found ? para![index] : 0;
        return found || Missing("BattleConfig", row, index);
    }

    static bool FromGlobal(int row, int index, int factor, out int value)
    {
        string[]? para = ExcelData.GlobalBaseConfig.Find(row)?.Para;
        value = 0;
        if (para is null || index >= para.Length || !FieldSource.Whole(para[index], out int seconds))
            return Missing("GlobalBaseConfig", row, index);
        value = seconds * factor;
        return true;
    }

    static bool Missing(string table, int row, int index)
    {
        DebugLog.LogError("GameConfig: no usable value in", table, $"row {row}, Para {index}");
        return false;
    }
}
