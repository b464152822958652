using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace LastCamp.Service.People;

/// <summary>
/// All that outlives a run: players, their teams, and the battles that are being played. Only the lobby's thread uses it.
/// What a full disk doesn't take is kept in mind and tried again.
/// </summary>
sealed partial class Accounts : IDisposable
{
    const string Columns = "SELECT uid, name, key, profile FROM players WHERE ";

    /// <summary>A disk that takes nothing must not hold up the lobby with each wish.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(3);

    static readonly JsonSerializerOptions Whole = new() { RespectNullableAnnotations = true };

    readonly CampFile file;
    readonly Journal journal;
    readonly HashSet<Player> changed = [];

    /// <summary>How battles stand by now; none for one that has ended.</summary>
    readonly Dictionary<string, BattleInfo?> battles = [];

    readonly Queue<Action> waiting = [];
    readonly HashSet<string> unreadable = [];

    bool isStuck;
    long triedAt;

    /// <exception cref="IOException">The folder or its file can't be used.</exception>
    public Accounts(string folder, Journal journal)
    {
        this.journal = journal;
        file = new CampFile(folder, journal, Prepare);
        Copy();
    }

    /// <summary>The file was damaged while the camp is open, and is now an older one: what is still known has to be written again.</summary>
    public event Action? Restored;

    /// <summary>Who has this name, or one that looks like it. Older files have several of these: what is spelt alike comes first, then the device's own.</summary>
    public Player? Named(string name, byte[]? device = null) => Read(
        Columns + "uid IN (SELECT uid FROM looks WHERE look IN ($capitals, $written)) ORDER BY name = $name DESC, key = $device DESC, uid LIMIT 1",
        ("$name", name), ("$device", device ?? []), ("$capitals", Likeness.InCapitals(name)), ("$written", Likeness.AsWritten(name)));

    public Player? Find(string uid) => long.TryParse(uid, out long number) ? Read(Columns + "uid = $uid", ("$uid", number)) : null;

    /// <summary>Somebody new; null when he can't be kept.</summary>
    public Player? Add(string name, byte[] key)
    {
        Player? player = null;
        Try(() =>
        {
            // Older programs look for him by "known".
            using SqliteCommand add = Command("INSERT INTO players(name, known, key, profile) VALUES($name, $name, $key, '{}') RETURNING uid", ("$name", name), ("$key", key));
            player = new Player($"{add.ExecuteScalar()}", name, key, new Profile());
        });
        return player;
    }

    public void Changed(Player player) => changed.Add(player);
    public void Changed(BattleInfo battle) => battles[battle.BattleId] = battle;

    /// <summary>All that is known of a player is in the file.</summary>
    public bool Knows(Player player) => !changed.Contains(player);

    /// <summary>Keeps how a battle stands, so that it can come back to a camp that was started anew.</summary>
    public void Keep(BattleInfo battle)
    {
        Changed(battle);
        Write();
    }

    /// <summary>Writes all changes together with the end of a battle: its results count once, whatever happens next.</summary>
    public void End(string battle)
    {
        battles[battle] = null;
        Write();
    }

    public bool HasEnded(string battle)
    {
        if (battles.TryGetValue(battle, out BattleInfo? info))
            return info is null;
        using SqliteCommand ask = Command("SELECT 1 FROM battles WHERE id = $id AND ended IS NOT NULL", ("$id", battle));
        return ask.ExecuteScalar() is not null;
    }

    /// <summary>The battles that were being played when the last run ended.</summary>
    public List<BattleInfo> Running() => ReadAll("battle", BattleInfo.Parser, "SELECT info FROM battles WHERE ended IS NULL");

    public void WriteIfChanged()
    {
        if (HasChanges)
            Write();
    }

    /// <summary>Writes all changes, and confirms what has waited for that.</summary>
    public void Write()
    {
        if ((HasChanges || file.IsGone) && !Try(WriteChanges))
            return;
        while (waiting.TryDequeue(out Action? confirm))
            confirm();
    }

    /// <summary>Does this as soon as all that has changed until now is in the file: at once, unless the disk is full. Nobody is told of a win that might be forgotten.</summary>
    public void WhenKept(Action confirm)
    {
        waiting.Enqueue(confirm);
        Write();
    }

    /// <summary>Brings today's copy of everything up to date.</summary>
    public void Copy()
    {
        try
        {
            file.Copy();
        }
        catch (Exception e) when (CampFile.IsTrouble(e))
        {
            if (CampFile.IsDamage(e) && Mend())
                return;
            journal.Write($"Names and wins have no new copy: {CampFile.Reason(e)}.");
        }
    }

    public void Dispose()
    {
        // Whoever hasn't been told by now asks again.
        waiting.Clear();
        triedAt = 0;
        Write();
        file.Dispose();
    }

    bool HasChanges => changed.Count + battles.Count + teams.Count > 0;

    // What counts as alike belongs to the program, not to the file.
    static void Prepare(SqliteConnection file)
    {
        file.CreateFunction("capitals", static (string name) => Likeness.InCapitals(name));
        file.CreateFunction("written", static (string name) => Likeness.AsWritten(name));
        using SqliteCommand look = file.CreateCommand();
        look.CommandText = """
            PRAGMA temp_store = MEMORY;
            CREATE TEMP TABLE looks(look TEXT NOT NULL, uid INTEGER NOT NULL);
            INSERT INTO looks SELECT capitals(name), uid FROM players UNION ALL SELECT written(name), uid FROM players;
            CREATE INDEX temp.by_look ON looks(look);
            CREATE TEMP TRIGGER look AFTER INSERT ON players BEGIN INSERT INTO looks VALUES(capitals(new.name), new.uid), (written(new.name), new.uid); END;
            """;
        look.ExecuteNonQuery();
    }

    void WriteChanges()
    {
        if (file.IsGone)
            file.WriteAnew();
        using SqliteTransaction all = file.Change();
        WritePlayers();
        if (battles.Count > 0)
            WriteBattles();
        WriteTeams();
        all.Commit();
        // How a battle ended shall outlive a power cut, too.
        if (battles.Count > 0)
            file.Flush();
        changed.Clear();
        battles.Clear();
        teams.Clear();
    }

    // After damage he may be missing in the file.
    void WritePlayers()
    {
        using SqliteCommand set = Command("INSERT OR IGNORE INTO players(uid, name, known, key, profile) VALUES($uid, $name, $name, $key, $profile) ON CONFLICT(uid) DO UPDATE SET profile = $profile");
        SqliteParameter uid = set.Parameters.Add("$uid", SqliteType.Integer), name = set.Parameters.Add("$name", SqliteType.Text);
        SqliteParameter key = set.Parameters.Add("$key", SqliteType.Blob), profile = set.Parameters.Add("$profile", SqliteType.Text);
        foreach (Player player in changed)
        {
            (uid.Value, name.Value, key.Value, profile.Value) = (long.Parse(player.Uid), player.Name, player.Key, JsonSerializer.Serialize(player.Profile));
            set.ExecuteNonQuery();
        }
    }

    void WriteBattles()
    {
        using SqliteCommand forget = Command("DELETE FROM battles WHERE ended < unixepoch() - 86400");
        forget.ExecuteNonQuery();
        using SqliteCommand set = Command("INSERT OR REPLACE INTO battles(id, info, ended) VALUES($id, $info, iif($info IS NULL, unixepoch(), NULL))");
        SqliteParameter id = set.Parameters.Add("$id", SqliteType.Text), told = set.Parameters.Add("$info", SqliteType.Blob);
        foreach ((string battle, BattleInfo? info) in battles)
        {
            (id.Value, told.Value) = (battle, info is null ? DBNull.Value : info.ToByteArray());
            set.ExecuteNonQuery();
        }
    }

    // The owner hears once that something is wrong, and once that it is well again.
    bool Try(Action write)
    {
        if (isStuck && Environment.TickCount64 - triedAt < Pause.TotalMilliseconds)
            return false;
        try
        {
            write();
            if (isStuck)
                journal.Write("names and wins can be kept again");
            isStuck = false;
        }
        catch (Exception e) when (CampFile.IsTrouble(e))
        {
            if (CampFile.IsDamage(e) && !isStuck && Mend())
                return false;
            if (!isStuck)
                journal.Write($"NAMES AND WINS CAN'T BE KEPT: {CampFile.Reason(e)}. This is tried again until it works; until then nobody new can come in, and results wait.");
            isStuck = true;
            triedAt = Environment.TickCount64;
        }
        return !isStuck;
    }

    // A file that was damaged while the camp is open: the last copy takes its place, and gets back all that is still known.
    bool Mend()
    {
        try
        {
            file.Restore();
        }
        catch (Exception e) when (CampFile.IsTrouble(e))
        {
            return false;
        }
        Restored?.Invoke();
        return true;
    }

    Player? Read(string question, params ReadOnlySpan<(string, object)> values)
    {
        try
        {
            using SqliteCommand ask = Command(question, values);
            using SqliteDataReader row = ask.ExecuteReader();
            return row.Read() ? new Player($"{row.GetInt64(0)}", row.GetString(1), row.GetFieldValue<byte[]>(2), ReadProfile(row.GetString(1), row.GetString(3))) : null;
        }
        catch (SqliteException e) when (CampFile.IsDamage(e) && !isStuck)
        {
            Mend();
            throw;
        }
    }

    List<T> ReadAll<T>(string kind, MessageParser<T> parser, string question, params ReadOnlySpan<(string, object)> values) where T : IMessage<T>
    {
        var all = new List<T>();
        using SqliteCommand ask = Command(question, values);
        using SqliteDataReader row = ask.ExecuteReader();
        while (row.Read())
        {
            try
            {
                all.Add(parser.ParseFrom(row.GetFieldValue<byte[]>(0)));
            }
            catch (InvalidProtocolBufferException e)
            {
                journal.Write($"A {kind} of the last time can't be read: {e.Message}");
            }
        }
        return all;
    }

    // His name stays his, whatever has become of the rest.
    Profile ReadProfile(string name, string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Profile>(text, Whole) ?? new Profile();
        }
        catch (JsonException e)
        {
            if (unreadable.Add(name))
                journal.Write($"The wins and friends of {name} can't be read, so he begins anew: {e.Message}");
            return new Profile();
        }
    }

    SqliteCommand Command(string text, params ReadOnlySpan<(string Name, object Value)> values)
    {
        SqliteCommand command = file.Command(text);
        foreach ((string name, object value) in values)
            command.Parameters.AddWithValue(name, value);
        return command;
    }
}
