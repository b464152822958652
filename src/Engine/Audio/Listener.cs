namespace LastCamp.Engine;

/// <summary>The ears of the player; the last one activated counts.</summary>
public sealed class Listener : Component
{
    protected override void OnActivate() => Peer.Current.Get<AudioFront>().Ears = Node;
}
