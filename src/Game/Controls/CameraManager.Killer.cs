namespace LastCamp.Game.Controls;

public sealed partial class CameraManager
{
    readonly KillerView killerView = new();
    readonly WinnerView winnerView = new();

    /// <summary>Around whom the camera goes after a win; 0 for nobody.</summary>
    internal int WinnerId { get; private set; }

    /// <summary>The picture follows this fighter, and has not turned to whoever took him out.</summary>
    public bool StillFollows(int pvpId) => target is not null && targetPvpId == pvpId;

    /// <summary>Shows the fallen a frame's view of a fighter. A living player's rig is his aim, and is left alone.</summary>
    public void TurnToKiller(int pvpId)
    {
        if (cam == null || target?.IsDeadState() == false || ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } killer)
            return;
        if (target is { } fallen)
        {
            killerView.Begin(fallen.nodeTrans.Position, killer);
            FocusPlayer(null);
            TellServer(killer);
        }
        killerView.Show(cam, killer);
    }

    /// <summary>Takes the camera off whoever aimed with it, and begins to turn it around somebody who has won.</summary>
    public void TurnToWinner(int pvpId)
    {
        if (cam == null || ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } winner)
            return;
        CameraEffectManager.CancelGray(0);
        FocusPlayer(null);
        // Nobody has to tell friend from enemy any more.
        foreach (Player player in ObjManager.Instance.playerOnList)
            player.ClearOutline();
        WinnerId = pvpId;
        winnerView.Begin(cam, winner);
    }

    /// <summary>Shows a frame's view of him.</summary>
    public void GoAroundWinner()
    {
        if (cam != null && ObjManager.Instance.GetCharacterByPvpId(WinnerId) is { } winner)
            winnerView.Show(cam, winner);
    }
}
