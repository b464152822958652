/*
 * Gives the lifetime tests a component whose callbacks leave a trace. Each callback goes through
 * Note, which adds a line to the RecorderLines of the current peer, so Lines can be read only
 * while a peer is entered. Parallel tests thus keep separate lists.
 */
namespace LastCamp.Engine.Tests;

/// <summary>Writes its callbacks into a list of the peer.</summary>
class Recorder : Component
{
    public string Label = "";
    public string Throws = "";

    public static List<string> Lines => Peer.Current.Get<RecorderLines>().All;

    protected override void OnCreate() => Note("create");
    protected override void OnActivate() => Note("activate");
    protected internal override void OnStart() => Note("start");
    protected internal override void Tick() => Note("tick");
    protected internal override void LateTick() => Note("late");
    protected override void OnDeactivate() => Note("deactivate");
    protected override void OnDispose() => Note("dispose");

    protected void Note(string what)
    {
        Lines.Add($"{(Label == "" ? Node.Name : Label)} {what}");
        // The line is added before the throw, so a failing callback is still recorded.
        if (Throws == what)
            throw new InvalidOperationException("test");
    }
}

sealed class RecorderLines
{
    public List<string> All { get; } = [];
}
