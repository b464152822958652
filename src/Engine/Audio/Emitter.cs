namespace LastCamp.Engine;

/// <summary>A place where sounds come from.</summary>
public sealed class Emitter : Component
{
    /// <summary>An event that starts whenever the emitter is switched on. Its loops end when it is switched off; the rest rings out.</summary>
    public string Event = "";

    protected override void OnActivate()
    {
        if (Event != "")
            Audio.Post(Audio.Id(Event), Node);
    }

    protected override void OnDeactivate() => Peer.Current.Get<AudioFront>().StopLoops(Node);
}
