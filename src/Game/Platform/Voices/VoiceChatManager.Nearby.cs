namespace LastCamp.Game.Platform;

/// <summary>Rivals who stand close enough hear the player, too.</summary>
public sealed partial class VoiceChatManager
{
    List<string> nearby = [], found = [];
    float updateInterval = 0.2f, interval;
    float extraSqrDistance = Earshot.SquaredRange;

    /// <summary>Whoever fights alone speaks with his team as in the lobby.</summary>
    static bool IsBattling => GameSettings.isMultiplayer && BattleManager.Instance?.Status == BattleManager.SceneStatus.Battling;

    public void SetUpdateExtraListInterval(float seconds) => updateInterval = seconds;

    /// <summary>Takes the square of the distance.</summary>
    public void SetExtraDistance(float squared) => extraSqrDistance = squared;

    void FindNearby()
    {
        if (!IsBattling || (interval -= Time.Delta) > 0)
            return;
        interval = updateInterval;
        if (ObjManager.MyPlayer is not { trans: not null } own)
            return;

        Earshot.FindRivals(own, extraSqrDistance, found);
        if (found.SequenceEqual(nearby))
            return;
        (nearby, found) = (found, nearby);
        ChooseHearers();
    }
}
