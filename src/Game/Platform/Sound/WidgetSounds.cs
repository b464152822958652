namespace LastCamp.Game.Platform;

/// <summary>Lets every widget of every screen answer audibly, so that no screen has to.</summary>
sealed class WidgetSounds
{
    /// <summary>Faster ticks of a slider would blur into a tone.</summary>
    const double SecondsBetweenTicks = 0.06;

    double nextTick;

    internal void Answer(Selectable widget, WidgetUse use)
    {
        if (EventOf(widget, use) is { } name)
            SoundManager.Play(SoundConst.Bank_UI, name, null);
    }

    string? EventOf(Selectable widget, WidgetUse use) => use switch
    {
        WidgetUse.Reached => widget.Interactable ? "Play_Hover" : null,
        WidgetUse.Changed => IsTickDue() ? "Play_Tick" : null,
        _ when !widget.Interactable => "Play_Error",
        _ when widget.Node.Name is "back" or "cancel" or "no" => "Play_Back",
        _ => widget is Button { Main: true } ? "Play_Confirm" : "Play_Click",
    };

    bool IsTickDue()
    {
        if (Time.RealSeconds < nextTick)
            return false;
        nextTick = Time.RealSeconds + SecondsBetweenTicks;
        return true;
    }
}
