/*
 * Checks what is reported for a single task after a battle, for many kinds of tasks. The test
 * writes one task row into the configuration text, loads it into the ExcelStore, and has
 * TaskHelper settle a player whose record is the same for all rows. A new row in the table
 * therefore has to fit that record.
 */
namespace LastCamp.Game.Tests.Battle;

public class TaskTests
{
    /// <summary>Rows as type, first condition and its parameters, behaviour and its parameters; then what is reported of a finished battle: a count, or nothing.</summary>
    public static TheoryData<int, int, int[], int, int[], int?> Rows => new()
    {
        { 1, 10014, [], 1004, [1], 1 },
        { 4, 0, [], 1005, [50], 1 },
        { 4, 0, [], 1005, [51], null },
        { 2, 0, [], 1005, [51], 50 },
        { 3, 10016, [], 1005, [51], null },
        { 2, 10015, [], 1005, [51], 50 },
        { 2, 10002, [201101000], 1001, [9], 2 },
        { 2, 10003, [50], 1001, [9], 1 },
        { 2, 10010, [2015], 1001, [9], 1 },
        { 4, 10010, [2012], 1021, [0], 1 },
        { 4, 0, [], 1021, [2], null },
        { 4, 0, [], 1007, [3], 1 },
        { 4, 0, [], 1007, [2], null },
        { 2, 0, [], 1010, [10], 9 },
        { 4, 0, [], 1015, [], 1 },
        { 4, 0, [], 1015, [300600001, 300600002], null },
        { 4, 10012, [1], 1008, [100], 1 },
        { 4, 10012, [0], 1008, [100], null },
        { 2, 0, [], 1029, [1], 70 },
        { 4, 0, [], 1022, [], null },
        { 2, 0, [], 1011, [1], null },
    };

    [Theory]
    [MemberData(nameof(Rows))]
    public void A_task_is_reported_as_far_as_it_has_come(int type, int condition, int[] which, int behaviour, int[] target, int? reported)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        // The packaged task rows are dropped, so the row added below is the only task.
        // SingleOrDefault at the end relies on this, as it throws on more than one entry.
        IEnumerable<string> tables = File.ReadLines(Path.Combine(Paths.Packaged, "ServerOnly", "config.txt")).Where(line => !line.StartsWith("*AcitveTask^"));
        // Lists are joined with bars. The row { 2, 10002, [201101000], 1001, [9], 2 } becomes
        // "*AcitveTask^7^^0^0^2^10002^201101000^0^^0^^1001^9^1^0^0^0^0^0^0".
        Peer.Current.Get<ExcelStore>().Read(string.Join('\n', tables.Append($"*AcitveTask^7^^0^0^{type}^{condition}^{string.Join('|', which)}^0^^0^^{behaviour}^{string.Join('|', target)}^1^0^0^0^0^0^0")));
        var player = new PlayerBattleInfo
        {
            UID = "p", OrderInTeam = 1, useBulletCount = 50, DamageCount = 100, cureArmor = 70,
            SurviveFrames = (int)(599 / arena.Settings.fixDeltaTime),
        };
        player.pickUpItems[300600001] = 1;
        // Two kills share a damage type and one differs; only one distance is above 50. This is
        // why the row with 10002 expects 2, and those with 10003 and 2015 expect 1.
        player.killDataList.Add(new() { damageType = (GameEnum.DamageType)201101000, killDistance = 20 });
        player.killDataList.Add(new() { damageType = (GameEnum.DamageType)201101000, killDistance = 60 });
        player.killDataList.Add(new() { damageType = (GameEnum.DamageType)201501000, killDistance = 10 });
        Md.TaskSettlement report = TaskHelper.CreateTaskSettlement(player, true, 3);
        Assert.Equal("p", report.Uid);
        // An empty list gives null, which stands in the rows for a task that is not reported.
        Assert.Equal(reported, report.TaskList.SingleOrDefault()?.Count);
    }
}
