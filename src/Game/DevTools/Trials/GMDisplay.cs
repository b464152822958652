namespace LastCamp.Game.DevTools;

/// <summary>Marks where testers will place an item, so that it is found from far away.</summary>
public sealed class GMDisplay : Component
{
    public int itemId;
    public int teamPvpId = 101;

    protected override void OnActivate()
    {
        Marks.Box(Node, default, Q.Identity, new V3(0.1f, 1000, 0.1f), new Color(1, 0, 0, 0.5f), width: 0.04f);
        Marks.Ball(Node, default, 0.2f, new Color(0, 1, 0, 0.5f));
    }
}
