namespace LastCamp.Engine;

/// <summary>A place where sounds come from.</summary>
public sealed class Emitter : Component
{
    /// <summary>An event that starts whenever the emitter is switched on. All its sounds end when it is switched off.</summary>
    public string Event = "";

    /// <summary>Walls and rooms around it change the sound.</summary>
    public bool RoomEffects = true;

    protected override void OnActivate()
    {
        if (Event != "")
            Audio.Post(Audio.Id(Event), Node);
    }

    protected override void OnDeactivate() => Peer.Current.Get<AudioFront>().Stop(ev: 0, Node);
}
