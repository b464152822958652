using LastCamp.Game.App;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.Tests.Players;
using LastCamp.Game.World;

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
    public void The_passes_of_a_logic_frame_cover_its_time(int rate, double frame)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.Settings.FrameRate = rate;
        arena.Settings.ResetFrame();
        float step = arena.Settings.fixDeltaTime, covered = 0;
        int logic = 0, between = 0;
        GameLooper.AddLogicUpdate((dt, isSync) =>
        {
            if (isSync)
            {
                if (logic > 0)
                    Assert.Equal(step, covered, 0.0001f);
                covered = 0;
                logic++;
            }
            else
            {
                between++;
            }
            covered += dt;
        });
        double seconds = 0;
        for (; seconds < 10; seconds += frame)
            Frame(frame);

        Assert.InRange(logic, seconds / step - 2.1, seconds / step + 0.1);
        Assert.Equal(logic, ObjManager.CurrRenderFrameId);
        Assert.Equal(rate > 15 && frame < step, between > 0);
    }

    [Fact]
    public void A_pass_goes_through_the_battle_in_its_fixed_order()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        List<string> story = [];
        ObjManager.AddUpdate(new Updater(story));
        Player player = arena.Join(default);
        player.GetEvent().addListener("late", () => story.Add("never"));
        arena.Registry.ObjPool.get<Told>("Told").story = story;
        GameLooper.AddLogicUpdate((_, _) => story.Add("mode"));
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
        public void doUpdate(bool isSync) => story.Add("platform");
    }

    /// <summary>Something that makes another thing while it is updated, as a gun makes a bullet.</summary>
    sealed class Told : ObjBase
    {
        public List<string>? story;
        bool child;

        public override void Update(bool isSyn)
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
