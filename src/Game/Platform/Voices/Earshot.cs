namespace LastCamp.Game.Platform;

/// <summary>Rivals who stand near enough to hear a player. His program and the battle server both ask, and must find the same.</summary>
static class Earshot
{
    internal const int MostRivals = 10;
    internal const float SquaredRange = 30 * 30;

    /// <summary>Fills the list with the ids of people in other camps, in their order. Bots don't listen.</summary>
    internal static void FindRivals(Player speaker, float squaredRange, List<string> found)
    {
        found.Clear();
        if (speaker is not { trans: { } mouth, Info: { } own })
            return;
        foreach (Player other in ObjManager.Instance.playerOnList)
        {
            if (other is { trans: { } ear, Info: { IsAI: false } info } && info.Camp != own.Camp && (ear.Position - mouth.Position).LengthSquared() < squaredRange)
                found.Add(info.UID);
        }
        found.Sort(StringComparer.Ordinal);
    }
}
