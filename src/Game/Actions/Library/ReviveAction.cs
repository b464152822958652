namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Bringing somebody back onto their feet. The time runs everywhere, but only the program that decides the battle completes it.
/// </summary>
public abstract class ReviveAction : PlayerAction
{
    /// <summary>The time is over; outside the deciding program the command that completes it may still be on its way.</summary>
    protected bool isDone;

    protected ReviveAction() : base(Stick.Moved) => isLoop = true;

    protected void Kneel(int frame)
    {
        isDone = false;
        // The stick may be let go only now, which nobody here listens for.
        StopMove(jumpToo: false);
        if (player.isCamTarget())
        {
            EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, false);
            EventCenter.sendForLua(SystemEvent.ON_RESCUE_START, true);
        }
        PlayLoop("Jiuyuan", 1.667f, speed, 0.15f, frame);
    }

    /// <param name="breaks">It fails now, even if the time is over.</param>
    protected void Count(int pvpId, bool breaks = false)
    {
        if (isDone)
            return;
        // A revive that takes no time at all is over on its first frame.
        Data.LiftSeconds -= Step;
        if (Data.LiftSeconds >= 0 || breaks)
            return;
        isDone = true;
        SyncServerGameFrame.Instance?.AddPlayerRescueComplete(Data.PvpId, pvpId);
    }

    protected void Forget()
    {
        Data.LiftedPvpId = 0;
        Data.LiftSeconds = 0;
    }
}
