namespace LastCamp.Game.Tests.Objects;

public class RegistryClockTests
{
    [Theory]
    [InlineData(15, 1 / 15.0)]
    [InlineData(60, 1 / 60.0)]
    [InlineData(60, 1 / 47.0)]
    [InlineData(45, 1 / 45.0)]
    [InlineData(144, 1 / 144.0)]
    [InlineData(60, 0.9)]
    public void Logic_frames_keep_time_and_pictures_show_what_lies_between_them(int rate, double frame)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.Settings.FrameRate = rate;
        arena.Settings.ResetFrame();
        float step = arena.Settings.fixDeltaTime;
        ObjBase walker = ObjManager.Instance.CreatObjBase("Thing", null, 0, GameEnum.ObjType.Obj, true, false);
        MovePart move = walker.GetMovePart();
        move.speed = 3;
        move.StartMove(new V3(0, 0, 1), false);
        int logic = 0;
        GameLooper.AddLogicUpdate(dt =>
        {
            Assert.Equal(step, dt);
            Assert.Equal(3 * step * ++logic, walker.trans.Position.Z, 0.001f);
        });
        double seconds = 0;
        for (; seconds < 10; seconds += frame)
        {
            float shown = walker.trans.Position.Z;
            bool walks = logic > 1;
            Frame(frame);
            if (rate > 15 && walks)
                Assert.Equal(3 * frame, walker.trans.Position.Z - shown, 0.001f);
        }
        Assert.InRange(logic, seconds / step - 1.1, seconds / step + 0.1);
        Assert.Equal(logic, ObjManager.CurrRenderFrameId);
    }

    [Fact]
    public void A_logic_frame_goes_through_the_battle_in_its_fixed_order()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        List<string> story = [];
        ObjManager.AddUpdate(new Updater(story));
        Player player = arena.Join(default);
        player.GetEvent().addListener("late", () => story.Add("never"));
        arena.Registry.ObjPool.get<Told>("Told").story = story;
        GameLooper.AddLogicUpdate(_ => story.Add("mode"));
        TimerManager.Instance.Loop(0.01f, () => story.Add("timer"));
        arena.Registry.LogicUpdate();
        Assert.Equal(["platform", "object", "child", "mode", "timer"], story);
    }

    [Fact]
    public void Battle_ids_start_anew_with_each_battle()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        GameSceneManager scene = GameSceneManager.Instance!;
        scene.getCharPvpId();
        scene.ResetPvpIdIndex();
        Assert.Equal((101, 1001, 20001, 102), (scene.getCharPvpId(), scene.getItemPvpId(), scene.getBuildPvpId(), scene.getCharPvpId()));
    }

    static void Frame(double seconds) => Peer.Current.RunFrame(seconds);

    sealed class Updater(List<string> story) : IUpdate
    {
        public void doUpdate() => story.Add("platform");
    }

    /// <summary>Something that makes another thing while it is updated, as a gun makes a bullet.</summary>
    sealed class Told : ObjBase
    {
        public List<string>? story;
        bool child;

        public override void Update()
        {
            story!.Add(child ? "child" : "object");
            if (child)
                return;
            Told made = ObjManager.Instance.ObjPool.get<Told>("Told");
            made.story = story;
            made.child = true;
        }
    }
}
