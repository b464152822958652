using LastCamp.Service.People;
using Microsoft.Data.Sqlite;

namespace LastCamp.Service.Tests;

/// <summary>What becomes of names and wins when their file suffers.</summary>
public class KeepingTests
{
    public static TheoryData<string, Action<string>> Damages => new()
    {
        { "emptied", static file => File.WriteAllBytes(file, []) },
        { "without tables", static file => { File.Delete(file); Sql(file, "CREATE TABLE other(a)"); } },
        { "deleted", File.Delete },
        { "cut off", static file => File.WriteAllBytes(file, File.ReadAllBytes(file)[..9000]) },
        { "overwritten", static file => File.WriteAllText(file, new string('x', 20000)) },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public async Task A_damaged_file_gives_way_to_its_last_copy(string what, Action<string> damage)
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        await camp.Restart();
        await camp.Restart(() => damage(camp.File));
        Assert.True(camp.Log.Contains("WAS LOST OR DAMAGED", StringComparison.Ordinal), what);
        using var thief = new Guest("Ada");
        Assert.Equal(ERROR_CODE.ErrNickNameExist, await thief.Enter(camp.Port));
        Assert.Equal(ERROR_CODE.Success, await ada.Enter(camp.Port));
        // Who comes now doesn't get the number of somebody who has been forgotten.
        Assert.True(int.Parse((await camp.Guest("Bo")).Uid) > 1000);
    }

    [Fact]
    public async Task A_file_that_is_damaged_while_the_camp_is_open_gets_back_all_who_are_here()
    {
        if (OperatingSystem.IsWindows())
            return;
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        using (FileStream file = File.OpenWrite(camp.File))
            file.SetLength(0);
        await camp.Reads("written again");
        await camp.Restart();
        Assert.Equal(ERROR_CODE.Success, await ada.Enter(camp.Port));
        Assert.Equal("1", ada.Uid);
    }

    [Fact]
    public void What_the_disk_spoils_while_the_camp_is_open_is_written_again_with_the_next_copy()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var folder = new TestFolder();
        var log = new StringWriter();
        using (var accounts = new Accounts(folder.Path, new Journal(log)))
        {
            accounts.Add("Ada", [1]);
            using (FileStream file = File.OpenWrite(Path.Combine(folder.Path, "camp.db")))
                file.Write(new byte[20000]);
            accounts.Add("Bo", [2]);
            accounts.Copy();
        }
        Assert.Contains("written again", log.ToString());
        using var later = new Accounts(folder.Path, new Journal(log));
        Assert.Equal(("Ada", "Bo"), (later.Named("Ada")?.Name, later.Named("Bo")?.Name));
        Assert.DoesNotContain("WAS LOST", log.ToString());
    }

    [Fact]
    public async Task Older_files_keep_their_players_whatever_counts_as_alike_now()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest alice = await camp.Guest("Alice"), other = await camp.Guest("Bo");
        await camp.Restart(() => Sql(camp.File, "UPDATE players SET name = 'AIice', known = 'aiice', profile = '{\"Wins\":' WHERE name = 'Bo'"));
        foreach ((string name, Guest device, ERROR_CODE answer) in ((string, Guest, ERROR_CODE)[])[
            ("Alice", alice, ERROR_CODE.Success), ("AIice", other, ERROR_CODE.Success), ("aiice", other, ERROR_CODE.Success),
            ("AIice", alice, ERROR_CODE.ErrNickNameExist), ("Alice", other, ERROR_CODE.ErrNickNameExist)])
        {
            using var guest = new Guest(name, device.Device);
            Assert.Equal((name, answer), (name, await guest.Enter(camp.Port)));
        }
        Assert.Contains("of AIice can't be read", camp.Log);
    }

    [Fact]
    public void A_team_or_a_battle_that_cannot_be_read_keeps_no_camp_closed()
    {
        using var folder = new TestFolder();
        var log = new StringWriter();
        new Accounts(folder.Path, new Journal(log)).Dispose();
        Sql(Path.Combine(folder.Path, "camp.db"), "INSERT INTO teams VALUES('7', x'FF', unixepoch()); INSERT INTO battles VALUES('b', x'FF', NULL)");
        using var accounts = new Accounts(folder.Path, new Journal(log));
        Assert.Equal((0, 0), (accounts.Teams(TimeSpan.FromMinutes(1)).Count, accounts.Running().Count));
        Assert.True(log.ToString().Contains("A team of the last time can't be read") && log.ToString().Contains("A battle of the last time can't be read"));
    }

    static void Sql(string file, string text)
    {
        using var open = new SqliteConnection($"Data Source={file};Pooling=False");
        open.Open();
        using SqliteCommand command = open.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }
}
