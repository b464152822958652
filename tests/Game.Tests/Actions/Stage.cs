/*
 * Sets up a small battle for tests that step players by hand, without an arena. The constructor
 * enters its own program only while it builds the managers, so a test must call Enter itself
 * before it uses Spawn or Author, which are static and work on the entered program. Author turns
 * logic frames into seconds at 15 a second and takes off 0.001 s, but never goes below 0: 9 frames
 * become 0.599 s.
 */
namespace LastCamp.Game.Tests.Actions;

/// <summary>A headless program with an empty battle, and what it logs as errors.</summary>
sealed class Stage : IDisposable
{
    readonly Peer peer = new();

    public Stage()
    {
        using Peer.Scope _ = peer.Enter();
        LogSink sink = peer.Get<LogSink>();
        sink.ToConsole = false;
        // Only errors are kept; tests assert on this list, so milder messages don't fail them.
        sink.Written += (level, line) =>
        {
            if (level == Level.Error)
                Errors.Add(line);
        };
        GameSettings.Instance.ResetFrame();
        ExcelData.Load(Tests.GameData.Tables.Shipped);
        new Node("Registry").Add<ObjManager>().Init();
        new Node("Data").Add<DataManager>();
        new Node("Cameras").Add<CameraManager>();
    }

    public List<string> Errors { get; } = [];

    public Peer.Scope Enter() => peer.Enter();

    public void Dispose() => peer.Dispose();

    /// <summary>A player who stands there and looks along +z.</summary>
    public static Player Spawn(int id, V3 at = default, int camp = 0)
    {
        Player player = ObjManager.Instance.CreatPlayer("Tester", null, GameEnum.CtrlType.Null, id, false);
        player.charData.camp = camp;
        // Set after the player is made, so he stands exactly where the test wants him, turned to
        // no side.
        player.nodeTrans.Position = at;
        player.nodeTrans.Rotation = Q.Identity;
        return player;
    }

    /// <summary>Registers a timeline of that many logic frames, written as the elements of its events.</summary>
    public static void Author(string label, int frames, string events = "", bool loop = false, int layer = 0, int priority = 2, int type = 1, int skill = 0, bool undoesAtEnd = false) =>
        ActionManager.instance.initOneActData($"""
            <Project><Action tag="{label}" length="{Math.Max(0, frames / 15.0 - 0.001).ToString(System.Globalization.CultureInfo.InvariantCulture)}" loop="{loop}"><T>
            <E time="0" eventName="ActionData" isDuration="false"><string name="actionName" value="{label}"/>
            <int name="actionLayer" value="{layer}"/><int name="cancelPriority" value="{priority}"/><int name="actionType" value="{type}"/>
            <int name="skillId" value="{skill}"/><float name="speed" value="1"/><bool name="actionEndToSwitchAct" value="{undoesAtEnd}"/></E>
            {events}
            </T></Action></Project>
            """);
}
