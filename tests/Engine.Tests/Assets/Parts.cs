/*
 * Gives the asset tests a component, a nested object and a record whose fields cover many kinds of
 * value that files can set.
 */
namespace LastCamp.Engine.Tests;

enum Mood { Calm, Angry }

sealed class Door : Recorder
{
    public int SyncId = 7;
    public float Speed = 1.5f;
    public string Note_ = "";
    public Mood Mood;
    public V3 Way;
    public Node? Leaf;
    public BoxCollider? LeafBox;
    public Node?[] Stops = [];
    public List<Prize> Prizes = [];
    public Dictionary<string, int> Counts = [];
    public Template? Spare;
    public bool LeafKnownAtCreate;

    /// <summary>
    /// Private, yet files can set it, under the key OldSecret.
    /// </summary>
    [Setting("OldSecret")] int secret = 1;

    public int Secret => secret;

    protected override void OnCreate()
    {
        // Looks before anything else happens whether the link and the linked box's size are
        // already filled in.
        LeafKnownAtCreate = Leaf && Leaf.Get<BoxCollider>() is { Size.X: 2 };
        base.OnCreate();
    }
}

sealed class Prize
{
    public string Name = "";
    public int Count = 1;
    public Node? At;
}

sealed class GunRecord : Record
{
    public string Label = "";
    public float[] Damage = [];
    public int Magazine = 30;
    public Template? Model;
}
