namespace LastCamp.Game.Controls;

public sealed partial class CameraManager
{
    readonly KillerView killerView = new();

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
            // A shake would end by putting the camera back where its rig was.
            ShockEffectSystem.stopShockbyNode(this);
            FocusPlayer(null);
            TellServer(killer);
        }
        killerView.Show(cam, killer);
    }
}
