/*
 * Keeps a list of the rivals near the player. At each interval of a multiplayer battle FindNearby
 * gathers the UIDs of players from another camp within the distance, and calls ChooseHearers only
 * if they differ from the last ones. The two lists then trade places, so a search reuses them.
 */
namespace LastCamp.Game.Platform;

/// <summary>Rivals who stand close enough hear the player, too.</summary>
public sealed partial class VoiceChatManager
{
    const int MostNearby = 10;

    List<string> nearby = [], found = [];
    float updateInterval = 0.2f, interval;
    float extraSqrDistance = 30 * 30;

    static bool IsBattling => BattleManager.Instance?.Status == BattleManager.SceneStatus.Battling;

    public void SetUpdateExtraListInterval(float seconds) => updateInterval = seconds;

    /// <summary>Takes the square of the distance.</summary>
    public void SetExtraDistance(float squared) => extraSqrDistance = squared;

    void FindNearby()
    {
        // The countdown stands last, so it runs only during a multiplayer battle.
        if (!IsBattling || !GameSettings.isMultiplayer || (interval -= Time.Delta) > 0)
            return;
        interval = updateInterval;
        if (ObjManager.MyPlayer is not { trans: { } me } own)
            return;

        found.Clear();
        foreach (Player other in ObjManager.Instance.playerOnList)
        {
            if (other is { trans: { } at, Info: { } info } && info.Camp != own.Info?.Camp && (at.Position - me.Position).LengthSquared() < extraSqrDistance)
                found.Add(info.UID);
        }
        // Sorted so that the same players in another order do not count as a change.
        found.Sort(StringComparer.Ordinal);
        if (found.SequenceEqual(nearby))
            return;
        (nearby, found) = (found, nearby);
        ChooseHearers();
    }
}
