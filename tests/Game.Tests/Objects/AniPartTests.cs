/*
 * Checks when an animation ends and what follows it, counted in frames on an object without a
 * body. Part makes the object in the entered arena, Play starts a clip, and arena.Run moves it on.
 * One pass of the clip used here takes 16 frames.
 */
namespace LastCamp.Game.Tests.Objects;

public class AniPartTests
{
    [Theory]
    [InlineData(1, 16)]
    [InlineData(2, 32)]
    public void A_clip_ends_on_the_same_frame_without_a_body(int loops, int frames)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        AniPart part = Part();
        int ended = 0;
        part.Play("Wave", 0, 1, 1, 0.1f, loops, false, false);
        // Set after Play, because Play clears what was to follow.
        part.endAniAction = () => ended++;
        part.endToplay(new AniData { curAniName = "Next", nTotalTime = 2, nLoop = 0 });
        arena.Run(frames - 1);
        Assert.Equal((0, "Wave"), (ended, part.curAniName));
        arena.Run(1);
        Assert.Equal((1, "Next"), (ended, part.curAniName));
        // A clip with nLoop 0 goes round without end, so it isn't finished a hundred frames later.
        arena.Run(100);
        Assert.False(part.isFinish());
    }

    [Fact]
    public void Playing_forgets_what_was_to_follow_and_a_pause_stands_still()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        AniPart part = Part();
        int ended = 0;
        part.Play("Wave", 0, 1, 1, 0.1f, 1, false, false);
        part.endAniAction = () => ended++;
        arena.Run(10);
        part.pause();
        arena.Run(30);
        Assert.Equal(10, part.getCurrentFrame(), 0.01f);
        part.resume();

        // The same clip again goes on from where it is, but the one who asked first hears nothing more.
        part.Play("Wave", 0, 1, 1, 0.1f, 1, dontRePlaySameAni: true, false);
        // Ten frames were played before the pause, so six more complete the 16. Had the clip begun
        // anew, it would not be finished yet.
        arena.Run(6);
        Assert.True(part.isFinish());
        Assert.Equal(0, ended);
    }

    static AniPart Part() => ObjManager.Instance.CreatObjBase("Thing", null, 0, GameEnum.ObjType.Obj, true, false).GetAniBasePart();
}
