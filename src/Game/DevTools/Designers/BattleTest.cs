namespace LastCamp.Game.DevTools;

/// <summary>Shows two boxes that stand askew, as the test of whether they meet sees them.</summary>
public sealed class BattleTest : Component
{
    static readonly (V3 Center, Q Rotation, V3 Size) atkerBox3 = (new V3(-0.4f, 1, 0), SimMath.Euler(0, 30, 20), new V3(1, 0.6f, 1.6f));
    static readonly (V3 Center, Q Rotation, V3 Size) bearterBox3 = (new V3(0.5f, 1, 0.2f), SimMath.Euler(10, -20, 0), new V3(0.8f, 1.8f, 0.8f));

    protected override void OnActivate()
    {
        Marks.Box(Node, atkerBox3.Center, atkerBox3.Rotation, atkerBox3.Size, new Color(1, 0.2f, 0.1f, 1));
        Marks.Box(Node, bearterBox3.Center, bearterBox3.Rotation, bearterBox3.Size, new Color(0.1f, 0.8f, 1, 1));
    }
}
