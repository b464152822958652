/*
 * Checks how the text of a timeline is read into ActionData, and what becomes of events that can't
 * be used. The first test reads directly and collects faults through a callback. The second goes
 * through Stage.Author and the ActionManager, so its faults arrive as errors in the log. In both,
 * a fault must not keep the rest of the action from being read.
 */
namespace LastCamp.Game.Tests.Actions;

public class TimelineReadTests
{
    [Fact]
    public void Every_kind_of_value_finds_its_store()
    {
        var data = new ActionData();
        List<string> faults = [];
        // Kinds and truth values are written in mixed case on purpose. The name "i" comes twice
        // and the later 7 replaces -3.
        data.initTextAsset("""
            <Project><Action tag="Swing" loop="TRUE"><Track>
              <E time="0.5" eventName="Move" isDuration="True" length="0.25">
                <String name="s" value="text"/><Int name="i" value="-3"/><UINT name="u" value="4"/><enum name="e" value="5"/>
                <float name="f" value="1.5"/><bool name="b" value="true"/><vector3 name="v" x="1" y="2" z="3"/><EulerAngle name="a" x="0" y="90" z="0"/>
                <array name="list" type="Int"><x value="4"/><x value="5"/><x value="6"/></array><array name="points" type="vector3"><x x="1" y="0" z="0"/></array>
                <int name="i" value="7"/><colour name="unknown" value="red"/><bool name="onceEvent" value="true"/>
              </E>
            </Track><Other><E time="0" eventName="StopMove" isDuration="false" length="9"/></Other></Action></Project>
            """, (line, fault) => faults.Add($"{line}: {fault}"));

        // Action has no length here, so it falls back to 1 with a fault. The unknown kind "colour"
        // adds no fault of its own.
        Assert.Equal(("Swing", 1f, true), (data.actionName, data.length, data.loop));
        Assert.Contains("length", Assert.Single(faults), StringComparison.Ordinal);
        AFC_Base_Data e = data.cmdDataList[0];
        Assert.Equal(("Move", 0.5f, 0.25f, true, 2), (e.eventName, e.time, e.length, e.onceEvent, e.Line));
        // Int, uint and enum share one store, so their names must differ within an event.
        Assert.Equal(("text", 7, 4, 5), (e.StringAbb["s"], e.IntAbb["i"], e.IntAbb["u"], e.IntAbb["e"]));
        // Angles land in the store of the vectors, unchanged and in degrees.
        Assert.Equal((1.5f, true, new V3(1, 2, 3), new V3(0, 90, 0)), (e.floatAbb["f"], e.BoolAbb["b"], e.Vec3Abb["v"], e.Vec3Abb["a"]));
        Assert.Equal([4, 5, 6], e.ArrayIntAbb["list"]);
        Assert.Equal([new V3(1, 0, 0)], e.ArrayVec3Abb["points"]);
        // Only "b" is left here, since onceEvent goes to a field of its own.
        Assert.Single(e.BoolAbb);
        // Events of both tracks end up in one list. A length of 9 is dropped because the event has
        // no duration.
        Assert.Equal(("StopMove", 0f), (data.cmdDataList[1].eventName, data.cmdDataList[1].length));
    }

    /// <summary>One bad event is named and left out; the rest of the action works.</summary>
    [Theory]
    [InlineData("""<E time="x" eventName="StopMove" isDuration="false"/>""", "time")]
    [InlineData("""<E time="-1" eventName="StopMove" isDuration="false"/>""", "time")]
    [InlineData("""<E time="0" eventName="CancelPriority" isDuration="false"/>""", "cancelPriority")]
    [InlineData("""<E time="0" eventName="CancelPriority" isDuration="false"><float name="cancelPriority" value="1"/></E>""", "cancelPriority")]
    [InlineData("""<E time="0" eventName="CancelPriority" isDuration="false"><int name="cancelPriority" value="one"/></E>""", "cancelPriority")]
    [InlineData("""<E time="0" eventName="Dance" isDuration="false"/>""", "Dance")]
    [InlineData("""<E time="0" eventName="PlayAni" isDuration="false"/>""", "last")]
    public void A_faulty_event_is_named_and_left_out(string faulty, string named)
    {
        using var stage = new Stage();
        using Peer.Scope _ = stage.Enter();
        // The good event stands after the faulty one, so reading has to go on past the fault to
        // reach it.
        Stage.Author("Swing", 5, faulty + """<E time="0" eventName="ChkCanMove" isDuration="false"/>""");
        var action = (CmdAction)ActionManager.instance.GetAction("Swing");
        // The two are the ActionData event, which Author puts into each timeline, and ChkCanMove.
        Assert.Equal(2, action.frameFunctionList.Count);
        // One bad event makes one error, even PlayAni, which lacks all its values.
        Assert.Contains(named, Assert.Single(stage.Errors), StringComparison.Ordinal);
    }
}
