/*
 * Checks how a body's parts share one dissolving copy of a material and get the old one back. Show
 * with a time swaps the materials of the given renderers, and Show with a time of 0 undoes it. The
 * copy must outlive the first undoing, because the other part still wears it.
 */
namespace LastCamp.Game.Tests.Actions;

public class BodyDissolveTests
{
    /// <summary>Two parts share a material and dissolve by two events; each comes back as it was, whoever undoes it.</summary>
    [Fact]
    public void Parts_of_a_body_dissolve_and_come_back()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player player = Stage.Spawn(1);
        var cloth = new Material { Name = "Cloth" };
        // The test expects this material to stay in its place while its neighbour is swapped.
        var badge = new Material { Name = "Badge__instanced" };
        SkinnedRenderer coat = Wear(cloth, badge), trousers = Wear(cloth);
        BodyDissolve dissolve = player.GetSkillPart().GetDissolve()!;

        dissolve.Show([coat], Color.White, 0.1f, 0.3f);
        dissolve.Show([trousers], Color.White, 0.1f, 0.5f);
        Material copy = coat.Shared[0]!;
        Assert.NotSame(cloth, copy);
        Assert.True(copy.Keyword("_DISSOLVE_ON"));
        Assert.Same(copy, trousers.Shared[0]);
        Assert.Same(badge, coat.Shared[1]);
        // The keyword goes on the copy alone, so others who wear the cloth don't dissolve.
        Assert.False(cloth.Keyword("_DISSOLVE_ON"));

        dissolve.Show([coat], Color.White, 0.1f, 0);
        Assert.Same(cloth, coat.Shared[0]);
        Assert.Same(copy, trousers.Shared[0]);
        dissolve.Show([trousers], Color.White, 0.1f, 0);
        Assert.Same(cloth, trousers.Shared[0]);
    }

    static SkinnedRenderer Wear(params Material[] materials)
    {
        SkinnedRenderer renderer = new Node("Part").Add<SkinnedRenderer>();
        renderer.Shared = materials;
        return renderer;
    }
}
