using LastCamp.Game.Render;
using static LastCamp.Game.Render.CameraEffectManager;

namespace LastCamp.Game.Tests.Render;

public sealed class CameraEffectTests : IDisposable
{
    const ELayer Layer = ELayer.PostProcessing;

    readonly Easel easel = new();
    readonly Profile profile;

    public CameraEffectTests()
    {
        using Peer.Scope _ = easel.Enter();
        profile = new Node("Moods") { Layer = (int)Layer }.Add<Volume>().Profile;
        easel.Camera.VolumeMask = 1 << (int)Layer;
        RenderFeatures.Install();
    }

    [Fact]
    public void A_second_blur_replaces_the_first_and_ends_by_itself()
    {
        using Peer.Scope _ = easel.Enter();
        RadialBlur blur = profile.Get<RadialBlur>()!;
        PlayRadialBlur(new V2(0.5f), keepInterval: 5, 0.8f, 2, 6, 2, 0.1f, 0.1f);
        easel.Test.Run(3);
        Assert.Equal(0.8f, blur.BlurFactor, 0.001f);

        PlayRaidalBlur3Dpoint(easel.Camera, new V3(0, 0, 9), keepInterval: 0.5f, 0.4f, 2, 6, 2, 0.5f, 0.2f);
        easel.Camera.Node.Euler = new V3(0, 10, 0);
        easel.Test.Run();
        Assert.InRange(blur.BlurFactor, 0.01f, 0.3f);
        Assert.InRange(blur.ScreenCenter.X, 0.3f, 0.45f);
        Assert.Equal(2, easel.Frame().Count(l => l.Contains("RadialBlur")));

        easel.Test.Run(10);
        Assert.DoesNotContain(easel.Frame(), l => l.Contains("RadialBlur"));
    }

    [Fact]
    public void The_grey_of_death_comes_once_and_gives_back_what_it_found()
    {
        using Peer.Scope _ = easel.Enter();
        ScreenMood mood = profile.Get<ScreenMood>()!;
        mood.Sepia = 0.2f;
        CancelGray(0);
        Gray(1);
        easel.Test.Run(3);
        Gray(0);
        Assert.InRange(mood.Sepia!.Value, 0.21f, 0.99f);

        easel.Test.Run(10);
        Assert.Equal((1, -2), (mood.Sepia, mood.Saturation));
        CancelGray(0);
        Assert.Equal((0.2f, 0), (mood.Sepia, mood.Saturation));
    }

    [Fact]
    public void A_new_change_of_colours_ends_the_old_one_without_its_callback()
    {
        using Peer.Scope _ = easel.Enter();
        List<string> ended = [];
        PlayColorAdjuments(Layer, 1, new(2, 0, Color.White, 0, 0), () => ended.Add("old"));
        easel.Test.Run(2);
        PlayColorAdjuments(Layer, 1, new(-1, 0, Color.White, 0, 0), () => ended.Add("new"));
        Assert.Equal(2, GetColorAdjuments(Layer).exposure);

        easel.Test.Run(12);
        Assert.Equal(["new"], ended);
        Assert.True(profile.Get<ColorAdjustments>() is { Active: true, Exposure: -1 });
    }

    [Fact]
    public void The_finished_picture_is_blurred_only_while_a_widget_asks()
    {
        using Peer.Scope _ = easel.Enter();
        Assert.DoesNotContain(easel.Frame(), l => l.Contains("IteratedBlur"));
        BlurFeature.RegisterBlurCount++;
        List<string> blurs = [.. easel.Frame().SkipWhile(l => !l.Contains("Hidden/Finish"))];
        Assert.Equal("aim tmpBlurRT2", blurs[blurs.FindLastIndex(l => l.Contains("IteratedBlur")) - 1]);
    }

    [Fact]
    public void A_burst_of_changes_makes_one_new_target_and_none_is_drawn_into_after_its_end()
    {
        using Peer.Scope _ = easel.Enter();
        CameraRenderTarget target = easel.Camera.Node.Add<CameraRenderTarget>();
        int made = 0;
        target.onRenderTargetChanged += changed => made++;
        (target.RenderTextureWidth, target.RenderTextureHeight) = (64, 32);
        Assert.Contains("aim Eye", easel.Frame());
        target.RenderTextureWidth = 64;
        easel.Test.Run();
        Assert.Equal((1, 64, 32), (made, easel.Camera.Target!.Width, easel.Camera.Target.Height));

        target.DestroyNow();
        Assert.DoesNotContain("aim color", easel.Frame());
    }

    public void Dispose() => easel.Dispose();
}
