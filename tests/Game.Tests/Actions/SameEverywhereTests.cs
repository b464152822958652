/*
 * Plays one scripted battle twice under different conditions and compares the two logs line by
 * line. Play builds an arena, authors the two timelines, lets two players join and adds Script to
 * the updates, which writes down the state of both players and then raises the commands due on
 * that frame. The second run draws four pictures to a logic frame and starts with used pools, so a
 * result that leans on drawing or on leftovers shows up as a differing line.
 */
namespace LastCamp.Game.Tests.Actions;

public class SameEverywhereTests
{
    /// <summary>Raises the same commands before the same logic frames, and writes down where everybody is with his actions.</summary>
    sealed class Script(Player[] players, List<string> seen) : IUpdate
    {
        public void doUpdate()
        {
            // The state is written before the commands are raised, so what a command does appears
            // from the next frame's lines on.
            int frame = ObjManager.CurrRenderFrameId;
            foreach (Player player in players)
                seen.Add($"{frame}: {Describe(player)}");
            Player one = players[0], other = players[1];
            switch (frame)
            {
                case 5: one.GetCmdPart().On_Joy_Move(new V3(0.6f, 0, 0.8f), false, false, 30, false); break;
                case 12: one.GetCmdPart().On_Joy_Up(false); break;
                case 14: one.doActionSkillByLabel("Combo", 0, true, default, 0); break;
                case 20: other.GetCmdPart().On_Jump(1); break;
                // Key 77 is the one Combo listens for from 0.3 s on. It comes 8 frames after the
                // start on frame 14, about 0.53 s in, and leads to Answer.
                case 22: one.GetCmdPart().On_KeyState(77, 1, 0); break;
                case 34: other.doActionSkillByLabel("Combo", 0, true, default, 0); break;
                case 40: one.OnHitStopFrame(3, 4, 0, 0, 0); break;
                case 60: one.GetCmdPart().On_KeyState(GameEnum.KeyInput.Squat, 0, 0); break;
                case 70: other.GetCmdPart().On_Joy_Move(new V3(-1, 0, 0), true, false, 270, false); break;
            }
        }

        static string Describe(Player p)
        {
            CharData d = p.charData;
            V3 at = p.nodeTrans.Position;
            // The R format writes a float so that it reads back as the same value, so even the
            // smallest drift changes the text.
            return $"{d.PvpId} {d.currentBaseAction}@{d.currentBaseActionFrame} {d.currentUpLayerAction} {d.PlaySpeed:R} {d.AFC_Pos} ({at.X:R}, {at.Y:R}, {at.Z:R})";
        }
    }

    /// <summary>
    /// One program draws as often as it reckons, the other four times as often, and its pools have seen other battles:
    /// both go through the same actions on the same frames.
    /// </summary>
    [Fact]
    public void Two_programs_go_through_the_same_actions()
    {
        List<string> slow = Play(1, usedBefore: false), fast = Play(4, usedBefore: true);
        // These three prove that the script got as far as the combo, the answer and the jump; two
        // logs in which nothing happened would be equal too.
        Assert.Contains(slow, line => line.Contains("Combo@12", StringComparison.Ordinal));
        Assert.Contains(slow, line => line.Contains("Answer@", StringComparison.Ordinal));
        Assert.Contains(slow, line => line.Contains("Jump", StringComparison.Ordinal));
        // Compared first, so the loop can't run past the end of the shorter log.
        Assert.Equal(slow.Count, fast.Count);
        for (int i = 0; i < slow.Count; i++)
            Assert.Equal(slow[i], fast[i]);
    }

    static List<string> Play(int pictures, bool usedBefore)
    {
        using var arena = new Arena(pictures: pictures);
        using Peer.Scope _ = arena.Enter();
        Stage.Author("Answer", 12, """<E time="0.8" eventName="ToActionChkDirPos" isDuration="false"/>""", priority: 0);
        // The position is found with a random offset and AFC_Pos is in the log, so both runs must
        // draw the same numbers. The last event, at 1.59 s, falls just before the end at 24 / 15 -
        // 0.001 = 1.599 s.
        Stage.Author("Combo", 24, """
            <E time="0.1" eventName="GetAFC_Pos" isDuration="false"><float name="maxDic" value="0"/><int name="posType" value="0"/><bool name="needGroundPos" value="true"/>
              <int name="offsetDirType" value="0"/><bool name="needYDir" value="false"/><vector3 name="offset" x="0" y="0" z="2"/><vector3 name="randomOffset" x="1" y="0" z="1"/></E>
            <E time="0.2" eventName="Move" isDuration="false"><float name="speed" value="4"/><float name="MaxSpeed" value="-1"/><float name="acceleratedSpeed" value="-2"/><bool name="useYspeed" value="false"/>
              <bool name="zeroSpeedStop" value="true"/><bool name="useWeightPower" value="false"/><bool name="useMovePoint" value="false"/><int name="moveType" value="3"/><int name="MoveEndGoToFrame" value="-1"/></E>
            <E time="0.3" eventName="ChkKeyInputToAction" isDuration="false"><int name="keyState" value="77"/><int name="keyDownUp" value="1"/><string name="actionName" value="Answer"/>
              <int name="startFrame" value="0"/><int name="previousFrame" value="-1"/><bool name="chkCancelLv" value="true"/><int name="skillId" value="0"/><float name="maxTimeToAcion" value="0.7"/></E>
            <E time="1.59" eventName="ToActionChkDirPos" isDuration="false"/>
            """);
        // Another player goes through the actions with odd arguments and is recycled with a target
        // position still set. This must happen before the two join, so that they can be given what
        // he left in the pools.
        if (usedBefore)
        {
            Player before = Stage.Spawn(90);
            foreach (string label in new[] { "Combo", "Answer", "Run", "Jump", "Combo" })
                before.GetSkillPart().doActionSkillByLabel(label, 7, false, default, 9, true);
            before.GetSkillPart().targetPos = V3.One;
            before.recycleSelfImm();
        }
        Player[] players = [Join(arena, 1, new V3(500, 0, 500)), Join(arena, 2, new V3(503, 0, 504))];
        List<string> seen = [];
        // Set back once both have joined, so that the frames in the script count from the same
        // start in both runs.
        ObjManager.CurrRenderFrameId = 0;
        ObjManager.AddUpdate(new Script(players, seen));
        // The last command comes on frame 70, which leaves 30 frames to see its effects.
        arena.Run(100);
        Assert.Empty(arena.Problems);
        return seen;
    }

    static Player Join(Arena arena, int id, V3 at)
    {
        Player player = arena.Registry.CreatPlayer("Avatar/Fighter", null, GameEnum.CtrlType.NetCtrl, id, true);
        // Each gets a camp of his own, so the two are enemies.
        player.charData.camp = id;
        player.trans.Position = at;
        player.BeBronOnGrond();
        return player;
    }
}
