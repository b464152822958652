/*
 * Checks the linkers and end conditions that an object carries along, all driven through
 * LinkJudgePart. LateUpdate passes over the linkers and SynUpdate over the conditions, so each
 * test calls the one it needs as its clock. Both kinds come from BattlePool by a key, which makes
 * it matter when a finished one goes back.
 */
namespace LastCamp.Game.Tests.Actions;

public class LinkerTests
{
    sealed class Bond : Linker
    {
        public int Passes, Ends;
        public int Lasts = int.MaxValue;

        /// <summary>
        /// True means finished: with Lasts at 1 the first pass already ends it.
        /// </summary>
        public override bool doLink() => ++Passes >= Lasts;
        protected override void Unlink() => Ends++;
    }

    /// <summary>Its maker ends a linker and takes it out again at once: it serves the new owner alone.</summary>
    [Fact]
    public void A_linker_has_one_owner()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        LinkJudgePart one = new(), other = new();
        Bond first = one.addLinker(BattlePool.get<Bond>(nameof(Bond)));
        one.addLinker(first);
        first.dispose();
        // The ended linker is still listed by its first owner, so the pool must hand out another
        // one here.
        Bond second = other.addLinker(BattlePool.get<Bond>(nameof(Bond)));
        Assert.NotSame(first, second);
        // This pass drops the ended linker without running it and returns it to the pool, though
        // it was added twice.
        one.LateUpdate();
        Assert.Equal(0, first.Passes);
        Assert.Same(first, BattlePool.get<Bond>(nameof(Bond)));

        second.Lasts = 1;
        other.LateUpdate();
        Assert.True(second.isRecycled);
        other.LateUpdate();
        Assert.Equal(1, second.Passes);
    }

    [Fact]
    public void A_time_out_comes_on_its_logic_frame()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        var part = new LinkJudgePart();
        int calls = 0, calledOn = 0;
        ObjManager.CurrRenderFrameId = 100;
        // Made on frame 100 with a wait of 8, it has to call on frame 108, once in the 12 passes.
        part.addLinker(BattlePool.get<LinKer_TimeOutToAcion>("t").initData(8, () =>
        {
            calls++;
            calledOn = ObjManager.CurrRenderFrameId;
        }));
        for (int frame = 0; frame < 12; frame++)
        {
            part.LateUpdate();
            ObjManager.CurrRenderFrameId++;
        }
        Assert.Equal((1, 108), (calls, calledOn));
    }

    [Fact]
    public void A_dropped_item_waits_15_seconds_for_somebody()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        var item = new Item { itemData = new Node("Item").Add<ItemData>() };
        var part = new LinkJudgePart();
        int gone = 0;
        part.Init(item, () => gone++);
        Drop();
        // 15 seconds are 225 frames, so 200 are not enough.
        Run(200);
        item.itemData.ItemOnHand = true;
        Run(100);
        item.itemData.ItemOnHand = false;
        // Had the wait only paused in the hand, it would run out here at 200 + 100 frames.
        Run(100);
        Assert.Equal(0, gone);

        Drop();
        // The first wait must be gone, or it would end the item 125 frames from here.
        Run(225);
        Assert.Equal(0, gone);
        Run(1);
        Assert.Equal(1, gone);
        Run(300);
        Assert.Equal(1, gone);

        void Drop() => part.addOverJudge(BattlePool.get<JudgeWeaponTimeToDead>("j").initData(item, 15));

        void Run(int frames)
        {
            for (int i = 0; i < frames; i++)
                part.SynUpdate();
        }
    }

    [Fact]
    public void One_failed_condition_ends_the_owner_once_a_frame()
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        var part = new LinkJudgePart();
        int ends = 0;
        part.Init(new ObjBase(), () => ends++);
        part.addOverJudge(BattlePool.get<JudgeFrame>("j").initData(2));
        part.addOverJudge(BattlePool.get<JudgeFrame>("j").initData(2));
        List<int> after = [];
        for (int i = 0; i < 5; i++)
        {
            part.SynUpdate();
            after.Add(ends);
        }
        // Both conditions fail on the third update, but the second one's end comes an update
        // later, and then no more follow.
        Assert.Equal([0, 0, 1, 2, 2], after);
    }
}
