namespace LastCamp.Game.Tests.Core;

public class PoolTests
{
    sealed class Thing : PoolObj
    {
        public string Calls = "";

        public override void init() => Calls += "init ";
        public override void onGet() => Calls += "get ";
        public override void onRecycle() => Calls += "back ";
        public override void onDelayRecycleToDo() => Calls += "due ";
        public override void onRelease() => Calls += "released ";
    }

    [Theory]
    [InlineData(0, false, "init get back ")]
    [InlineData(0.5f, false, "init get back due ")]
    [InlineData(0, true, "init get back ")]
    [InlineData(0.5f, true, "init get back due ")]
    public void A_thing_returns_at_once_later_or_at_the_frames_end(float delay, bool later, string calls)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Thing thing = BattlePool.get<Thing>("thing");
        thing.delayRecycleTime = delay;
        thing.isRecycledInLaterUpdate = later;
        thing.recycleSelf();
        Assert.Equal(delay == 0 && !later, thing.isRecycled);

        for (int i = 0; i < 8; i++)
            TimerManager.Instance.doUpdate();
        Assert.True(thing.isRecycled);
        Assert.Equal(calls, thing.Calls);
        Assert.Same(thing, BattlePool.get<Thing>("thing"));
        Assert.Equal(1, thing.id);
        Assert.Equal(2, BattlePool.get<Thing>("thing").id);
    }

    /// <summary>A left-over timer of an earlier use must not take the thing from its new owner.</summary>
    [Fact]
    public void A_thing_in_use_is_never_handed_out_again()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        TimerManager timers = TimerManager.Instance;
        Thing thing = BattlePool.get<Thing>("thing");
        thing.delayRecycleTime = 0.2f;
        thing.recycleSelf();
        timers.doUpdate();
        thing.recycleSelf();
        for (int i = 0; i < 3; i++)
            timers.doUpdate();
        Assert.True(thing.isRecycled);

        // Its second timer, one pass behind, now meets the next use of the thing, which is on its way back again.
        Assert.Same(thing, BattlePool.get<Thing>("thing"));
        thing.recycleSelf();
        timers.doUpdate();
        Assert.False(thing.isRecycled);
        Assert.NotSame(thing, BattlePool.get<Thing>("thing"));
        thing.recycleSelfImm();
        Assert.True(thing.isRecycled);
        Assert.Same(thing, BattlePool.get<Thing>("thing"));
        for (int i = 0; i < 8; i++)
            timers.doUpdate();
        Assert.False(thing.isRecycled);
    }

    [Fact]
    public void A_tracking_pool_knows_what_is_in_use_and_updated()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var pool = new MultipleOnListUpdatePool<Thing>("ItemPool");
        Thing a = pool.get<Thing>("a"), b = pool.get<Thing>("b"), c = pool.get<Thing>("c");
        pool.addToUpdateList(a);
        pool.addToUpdateList(b);
        pool.addToUpdateList(c);
        pool.delToUpdateList(a);
        pool.delToUpdateList(b);
        pool.addToUpdateList(b);
        Assert.Equal([a, b, c], pool.getUpdateList());
        pool.DelAllToUpdateList();
        Assert.Equal([b, c], pool.getUpdateList());
        c.recycleSelf();
        Assert.Equal([b], pool.getUpdateList());
        Assert.Equal([a, b], pool.getOnList());

        b.delayRecycleTime = 1;
        pool.recycleAll(immediate: false);
        Assert.Empty(pool.getOnList());
        Assert.True(a.isRecycled && !b.isRecycled);
        pool.clearAll();
        Assert.Null(a.pool);
        Assert.Equal(0, pool.getCount("a"));
    }

    [Fact]
    public void Lent_lists_come_back_empty_and_foreign_ones_are_refused()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        List<int> list = ListPool<int>.Get();
        list.Add(3);
        Assert.False(ListPool<int>.Release([]));
        Assert.True(ListPool<int>.Release(list));
        Assert.False(ListPool<int>.Release(list));
        Assert.Same(list, ListPool<int>.Get());
        Assert.Empty(list);
    }

    [Theory]
    [InlineData(0.2f, false, false, new[] { 4 })]
    [InlineData(1f, false, false, new[] { 16 })]
    [InlineData(0.5f, false, true, new[] { 8, 16 })]
    [InlineData(1f, true, false, new[] { 1 })]
    [InlineData(5f, true, true, new[] { 5, 10, 15 })]
    [InlineData(0f, false, true, new[] { 1 })]
    public void Timers_count_logic_passes(float delay, bool frames, bool loops, int[] firedAt)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var fired = new List<int>();
        int pass = 0;
        TimerManager timers = TimerManager.Instance;
        void Fire() => fired.Add(pass);
        if (frames && loops)
            timers.FrameLoop(delay, Fire);
        else if (frames)
            timers.FrameOnce(delay, Fire);
        else if (loops)
            timers.Loop(delay, Fire);
        else
            timers.Once(delay, Fire);

        for (pass = 1; pass <= 16; pass++)
            timers.doUpdate();
        Assert.Equal(firedAt, fired);
    }

    [Fact]
    public void A_failing_timer_does_not_hold_up_the_others()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        bool fired = false;
        TimerManager.Instance.FrameOnce(1, () => throw new InvalidOperationException("broken timer"));
        TimerManager.Instance.FrameOnce(1, () => fired = true);
        GameSettings settings = GameSettings.Instance;
        test.Problems.Clear();
        TimerManager.Instance.doUpdate();
        Assert.True(fired);
        Assert.Contains("broken timer", Assert.Single(test.Problems));
        Assert.Equal(0.06666f, settings.fixDeltaTime);
    }
}
