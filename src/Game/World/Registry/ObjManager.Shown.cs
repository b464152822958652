namespace LastCamp.Game.World;

// Pictures seldom fall together with logic frames, so they show everything between the last two.
public sealed partial class ObjManager
{
    /// <summary>Metres. Whoever gets farther in one logic frame did not walk there.</summary>
    internal const float Leap = 3;

    readonly List<ShownPlace> mapParts = [], displaced = [], waiting = [];

    /// <summary>How far the picture lies between the last two logic frames.</summary>
    public float Between { get; private set; }

    static bool IsSmooth => GameSettings.Instance.FrameRate > GameSettings.Instance.FixFrameRate;

    /// <summary>A part of the map that the rules move is shown as evenly as people are, for as long as it lasts.</summary>
    public static void ShowEvenly(Node part) => Instance.mapParts.Add(new ShownPlace(part));

    /// <summary>Puts everything where the rules left it. Whatever runs rules begins with it.</summary>
    public void PutBack()
    {
        foreach (ShownPlace place in displaced)
        {
            if (place.PutBack())
                waiting.Add(place);
        }
        displaced.Clear();
    }

    /// <summary>Everybody has moved, and shots follow. Those of the viewer hit what was under his crosshair in the last picture.</summary>
    void HoldBodies()
    {
        foreach (ShownPlace place in waiting)
            place.Stay();
    }

    /// <summary>Shows the same moment once more, after somebody has changed where he poses.</summary>
    public void ShowAnew()
    {
        PutBack();
        doInterpolationUpdate(Between, 0);
    }

    /// <summary>Moves the picture by some seconds, to a share of the way between the last two logic frames, without advancing any rule.</summary>
    public void doInterpolationUpdate(float share, float seconds)
    {
        if (GameSettings.IsServerPort)
            return;
        Between = IsSmooth ? share : 1;
        foreach (ShownPlace place in waiting)
            place.Rejoin();
        waiting.Clear();
        ShowPlaces();
        // The gun before the eye follows it.
        ShockEffectSystem.SyncLateUpdate(seconds);
        List<Player> players = GetCharOnList();
        for (int i = 0; i < players.Count; i++)
        {
            if (!TakesPart(players[i]))
                continue;
            players[i].Show(seconds);
            if (players[i].isCamTarget())
                displaced.Add(players[i].cameraCtrl.ShownAt);
        }
    }

    void NotePlaces()
    {
        if (GameSettings.IsServerPort)
            return;
        mapParts.RemoveAll(static part => !part.Node);
        foreach (ShownPlace part in mapParts)
            part.Note(currRenderFrameId);
        foreach (Player player in GetCharOnList())
        {
            player.ShownAt.Note(currRenderFrameId);
            player.cameraCtrl.ShownAt.Note(currRenderFrameId);
        }
        Note(BuildingPool.getUpdateList());
        NoteLoose(WeaponPool.getUpdateList());
        NoteLoose(ItemPool.getUpdateList());
        Note(ObjPool.getOnList());
    }

    void ShowPlaces()
    {
        foreach (ShownPlace part in mapParts)
            Show(part);
        foreach (Player player in GetCharOnList())
        {
            Show(player.ShownAt);
            if (!player.isCamTarget())
                Show(player.cameraCtrl.ShownAt);
        }
        Show(BuildingPool.getUpdateList());
        Show(WeaponPool.getUpdateList());
        Show(ItemPool.getUpdateList());
        Show(ObjPool.getOnList());
    }

    void Note<T>(List<T> all) where T : ObjBase
    {
        foreach (T one in all)
            one.ShownAt.Note(currRenderFrameId);
    }

    /// <summary>What hangs in a hand moves with it, and its holder's aim moves it there.</summary>
    void NoteLoose<T>(List<T> items) where T : Item
    {
        foreach (T item in items)
        {
            if (!item.hasOwner())
                item.ShownAt.Note(currRenderFrameId);
        }
    }

    void Show<T>(List<T> all) where T : ObjBase
    {
        foreach (T one in all)
            Show(one.ShownAt);
    }

    void Show(ShownPlace place)
    {
        if (place.Show(Between, currRenderFrameId - 1))
            displaced.Add(place);
    }
}
