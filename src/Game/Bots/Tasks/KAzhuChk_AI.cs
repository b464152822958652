namespace LastCamp.Game.Bots;

/// <summary>Waits until the bot finds no way, or gets nowhere.</summary>
public sealed class KAzhuChk_AI : ListeningTask
{
    protected override (string Event, Delegate Listener) Hears() => (CharEvent.Char_KA_ZHU, new DynamicDelegate.Callback(() => isOver = true));
}
