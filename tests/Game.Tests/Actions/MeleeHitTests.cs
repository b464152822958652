/*
 * Checks when a melee swing tests for hits, whether two turned boxes meet, and whom a swing or an
 * area ball strikes. The first test steps a bare action and notes its frames; the later ones spawn
 * players on a stage and start an authored action by label. Records supplies the hit box for a
 * label and the body box of those who stand, and other tests borrow it. It has to be called before
 * the action starts, and its result may be edited in place.
 */
namespace LastCamp.Game.Tests.Actions;

public class MeleeHitTests
{
    /// <summary>
    /// Notes the frame of each hit test instead of striking, so the window can be read off
    /// afterwards.
    /// </summary>
    sealed class Swing : ActionBase
    {
        public readonly List<int> Tested = [];

        public override void onHitTest() => Tested.Add(currentFrameInt);
    }

    /// <summary>Windows are written at 30 frames a second; which logic frames test depends on the steps taken.</summary>
    [Theory]
    [InlineData(5, 11, 10, false, 1, "2 3 4 5 6")]
    [InlineData(4, 4, 10, false, 2, "2")]
    [InlineData(5, 5, 10, false, 3, "3")]
    [InlineData(0, 1, 4, true, 1, "0 1 1")] // the wrap itself never hits
    public void A_swing_tests_when_it_passes_its_window(int start, int end, int frames, bool loop, float speed, string tested)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        // Two written frames make one logic frame: 5 to 11 is 2.5 to 5.5, widened to 2 to 6. In
        // steps of 3 the window 5 to 5 is met on frame 3.
        var action = new Swing { totalFrame = frames, isLoop = loop, speed = speed, hitData = new HitBox_Serializable { startFrame = start, endFrame = end } };
        action.Begin(0, default);
        // Gives frame 0 its test before the first step, which a window starting at 0 needs.
        action.LateUpdate();
        for (int i = 0; i < 6; i++)
        {
            action.Update();
            action.LateUpdate();
        }
        Assert.Equal(tested, string.Join(' ', action.Tested));
    }

    /// <summary>
    /// The size reaches 1 from the centre to each side, so straight boxes meet below 1 + 1 = 2, and
    /// a turned one below 1 + 1.414 = 2.414.
    /// </summary>
    [Theory]
    [InlineData(1.99f, 0, true)]
    [InlineData(2.01f, 0, false)]
    [InlineData(2.4f, 45, true)] // turned by 45° a corner reaches out to 1.414
    [InlineData(2.42f, 45, false)]
    public void Boxes_at_any_angle_meet_or_just_miss(float apart, float turned, bool meet)
    {
        var one = new TurnedBox(default, Q.Identity, V3.One);
        var other = new TurnedBox(new V3(apart, 0, 0), SimMath.Euler(0, turned, 0), V3.One);
        Assert.Equal(meet, one.Meets(other));
        Assert.Equal(meet, other.Meets(one));
    }

    /// <summary>Four targets stand in the box, in this order: a team mate, one who lies, one who can't be hurt, two to hit; one stands too far.</summary>
    [Theory]
    [InlineData(-1, false, false, "5 6")]
    [InlineData(1, false, false, "5")]
    [InlineData(-1, false, true, "3 5 6")]
    [InlineData(1, true, false, "5")]
    public void A_swing_hits_enemies_in_the_order_of_the_battle(int atMost, bool many, bool lying, string hit)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player attacker = Stage.Spawn(1, camp: 1);
        Stage.Spawn(2, new V3(0, 0, 1), camp: 1);
        Stage.Spawn(3, new V3(0.2f, 0, 1), camp: 2).charData.isLie = true;
        Stage.Spawn(4, new V3(0, 0, 1.2f), camp: 2).charData.beGod = true;
        Stage.Spawn(5, new V3(0, 0, 1.4f), camp: 2);
        // Nearer than player 5 but spawned after him, so a swing limited to one target must take
        // 5. Camp 0 counts as an enemy of camp 1.
        Stage.Spawn(6, new V3(-0.3f, 0, 1), camp: 0);
        Stage.Spawn(7, new V3(0, 0, -2), camp: 2);
        HitBox_Serializable record = Records("Slash");
        record.atkTargetNum = atMost;
        record.isMulplyHit = many;
        record.hitLieDown = lying;
        Stage.Author("Slash", 20);
        attacker.GetSkillPart().doActionSkillByLabel("Slash", 0, false, default, 0, false);
        ActionBase swing = attacker.GetSkillPart().currentBaseAction!;

        for (int i = 0; i < 4; i++)
        {
            // A swing that may hit again never turns "no hit left" into "any number".
            swing.CanMulplyHit = many;
            swing.onHitTest();
            // The numbers are sorted, so the order of hitting shows only in the cases limited to
            // one target.
            Assert.Equal(hit, string.Join(' ', swing.FrameHittedMap.Select(o => ((Player)o).charData.PvpId).Order()));
            // -1 means no limit and must not be counted down; a limit of 1 is used up by the first
            // test and stays at 0.
            Assert.Equal(atMost == -1 ? -1 : 0, swing.atkTargetNum);
        }
        // Beginning again forgets who was hit and restores the limit from the record.
        swing.Begin(0, default);
        Assert.Empty(swing.FrameHittedMap);
        Assert.Equal(atMost, swing.atkTargetNum);
    }

    /// <summary>The ball of a skill hits around itself, in its owner's name.</summary>
    [Theory]
    [InlineData(2.9f, "3")]
    [InlineData(1, "")]
    public void An_area_ball_hits_far_from_its_owner(float radius, string hit)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        Player owner = Stage.Spawn(1, camp: 1);
        // Stands right at the ball but shares the owner's camp, so he is spared.
        Stage.Spawn(2, new V3(0, 0, 40), camp: 1);
        Stage.Spawn(3, new V3(0, 0, 42), camp: 2);
        HitBox_Serializable record = Records("Blast");
        record.hitType = HitType.Round;
        Stage.Author("Blast", 9);
        var ball = (BulletAreaBall)ObjManager.Instance.CreatObjBase("Ball", null, 0, GameEnum.ObjType.BulletAreaBall, true, false);
        // The ball is 40 away from its owner and 2 from the enemy along z: a radius of 2.9 reaches
        // him, 1 does not.
        ball.nodeTrans.Position = new V3(0, 1, 40);
        ball.setOwner(owner, 0);
        ball.hitRadius = radius;
        ball.doActionSkillByLabel("Blast", 0, false, default, 0);
        ball.Update();
        Assert.Equal(hit, string.Join(' ', ball.currentBaseAction!.FrameHittedMap.Select(o => ((Player)o).charData.PvpId)));
    }

    /// <summary>
    /// Stores a fresh record under the label, replacing an older one, and returns that same object,
    /// so a caller's changes take effect. Needs the DataManager of an entered stage.
    /// </summary>
    internal static HitBox_Serializable Records(string label)
    {
        DataManager data = DataManager.Instance!;
        data.BeatenBoxDic["Stand"] = new BeatenBox_Serializable
        {
            endFrame = 999,
            position = [new V3(0, 0.9f, 0)],
            rotate = [Q.Identity],
            sizeValue = [new V3(0.6f, 1.8f, 0.6f)],
        };
        return data.HitBoxDic[label] = new HitBox_Serializable
        {
            position = [new V3(0, 1, 1)],
            rotate = [Q.Identity],
            sizeValue = [new V3(2, 1.8f, 2)],
        };
    }
}
