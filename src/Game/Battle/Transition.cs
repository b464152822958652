namespace LastCamp.Game.Battle;

/// <summary>
/// The order that takes a battle or a round to its next phase. Only the side that decides gives it, and until it has been carried out there is
/// no other.
/// </summary>
struct Transition
{
    public bool IsOrdered { get; private set; }
    public readonly bool IsOpen => GameSettings.isCtrlPort && !IsOrdered;

    /// <summary>For the order itself.</summary>
    public SyncServerGameFrame? Order()
    {
        IsOrdered = true;
        return SyncServerGameFrame.Instance;
    }

    public void Done() => IsOrdered = false;
}
