/*
 * Feeds made-up input frames to a peer and reads back what the game would see. A fed frame takes
 * effect with the next run, so the tests feed, run and then compare keys, mouse movement or
 * touches. Reading before the run still gives the old state.
 */
namespace LastCamp.Engine.Tests;

public class InputTests
{
    [Fact]
    public void Input_is_frozen_for_a_frame_and_held_until_told_otherwise()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            string See()
            {
                test.Run();
                return $"{(Input.Held(Key.W) ? "held " : "")}{(Input.Pressed(Key.W) ? "pressed " : "")}{(Input.Released(Key.W) ? "released " : "")}{Input.MouseMove.X}";
            }
            Assert.Equal("0", See());
            Input.Feed(new InputFrame { Keys = { Key.W }, MouseMove = new V2(2, 0) });
            Assert.False(Input.Held(Key.W));
            Assert.Equal("held pressed 2", See());
            // Nothing new was fed: the key stays down, but the press and the mouse movement last
            // for one frame only.
            Assert.Equal("held 0", See());
            Input.Feed(new InputFrame());
            Assert.Equal("released 0", See());

            // With text focus the fed W counts neither as held nor as pressed.
            test.Peer.Get<InputState>().TextFocus = true;
            Input.Feed(new InputFrame { Keys = { Key.W } });
            Assert.Equal("0", See());
        }
    }

    [Fact]
    public void The_mouse_is_the_first_finger_and_alt_mirrors_a_second()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            App.ScreenSize = new V2(200, 100);
            Input.Feed(new InputFrame { Buttons = { MouseButton.Left }, MousePosition = new V2(20, 30) });
            test.Run();
            Assert.Equal([new Touch(0, new V2(20, 30), default, TouchPhase.Began)], Input.Touches.ToArray());
            Input.Feed(new InputFrame { Buttons = { MouseButton.Left }, Keys = { Key.LeftAlt }, MousePosition = new V2(25, 30) });
            test.Run();
            // The second finger is the mouse mirrored through the middle of the screen: 200 - 25 =
            // 175 and 100 - 30 = 70, with the movement reversed too. It appears as Moved, not
            // Began.
            Assert.Equal([new Touch(0, new V2(25, 30), new V2(5, 0), TouchPhase.Moved), new Touch(1, new V2(175, 70), new V2(-5, 0), TouchPhase.Moved)],
                Input.Touches.ToArray());
            Input.Feed(new InputFrame { MousePosition = new V2(25, 30) });
            test.Run();
            Assert.Equal(TouchPhase.Ended, Input.Touches[0].Phase);
            // Ended shows for one frame, then the touch is gone.
            test.Run();
            Assert.Equal(0, Input.Touches.Length);
        }
    }
}
