using System.Text.Json;
using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace LastCamp.Service.People;

/// <summary>
/// All that outlives a run, in one file: players, their teams, and the battles that are being played. Only the lobby's thread uses it.
/// Changed players are written together, now and then. What a full disk doesn't take is kept in mind and tried again.
/// </summary>
sealed partial class Accounts : IDisposable
{
    // SQLite's codes.
    const int Damaged = 11, NoDatabase = 26;

    const string Columns = "SELECT uid, name, key, profile FROM players WHERE ";

    readonly string path;
    readonly FileStream held;
    readonly Journal journal;
    readonly HashSet<Player> changed = [];

    /// <summary>How battles stand by now; none for one that has ended.</summary>
    readonly Dictionary<string, BattleInfo?> battles = [];

    SqliteConnection file;
    bool isStuck;

    /// <exception cref="IOException">The folder or its file can't be written.</exception>
    public Accounts(string folder, Journal journal)
    {
        this.journal = journal;
        path = Path.Combine(folder, "camp.db");
        MakeFolder();
        file = NewFile();
        try
        {
            Open();
            Run("CREATE TABLE IF NOT EXISTS players(uid INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, known TEXT NOT NULL UNIQUE, key BLOB NOT NULL, profile TEXT NOT NULL)");
            Run("CREATE TABLE IF NOT EXISTS battles(id TEXT PRIMARY KEY, info BLOB, ended INTEGER)");
            Run("CREATE TABLE IF NOT EXISTS teams(id TEXT PRIMARY KEY, info BLOB NOT NULL, seen INTEGER NOT NULL)");
            Run("DELETE FROM battles WHERE ended < unixepoch() - 86400");
            // What counts as alike may have changed since they came.
            file.CreateFunction("likeness", static (string name) => Likeness.Of(name), isDeterministic: true);
            Run("UPDATE OR IGNORE players SET known = likeness(name) WHERE known <> likeness(name)");
            // Two camps would overwrite each other's players, and give up each other's battles.
            held = new FileStream(Path.Combine(folder, "camp.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (SqliteException e)
        {
            file.Dispose();
            throw new IOException($"{path} can't be used: {Reason(e)}.", e);
        }
        catch (IOException e)
        {
            file.Dispose();
            throw new IOException($"A camp that keeps its players in {folder} is open already. --data takes another folder.", e);
        }
    }

    /// <summary>Who has this name, or one that looks like it.</summary>
    public Player? Named(string name) => Read(Columns + "known = $value", Likeness.Of(name));

    public Player? Find(string uid) => long.TryParse(uid, out long number) ? Read(Columns + "uid = $value", number) : null;

    /// <summary>Somebody new; null when he can't be kept.</summary>
    public Player? Add(string name, byte[] key)
    {
        Player? player = null;
        Try(() =>
        {
            using SqliteCommand add = Command("INSERT INTO players(name, known, key, profile) VALUES($name, $known, $key, '{}') RETURNING uid");
            add.Parameters.AddWithValue("$name", name);
            add.Parameters.AddWithValue("$known", Likeness.Of(name));
            add.Parameters.AddWithValue("$key", key);
            player = new Player($"{add.ExecuteScalar()}", name, key, new Profile());
        });
        return player;
    }

    public void Changed(Player player) => changed.Add(player);

    /// <summary>All that is known of a player is in the file.</summary>
    public bool Knows(Player player) => !changed.Contains(player);

    /// <summary>Keeps how a battle stands, so that it can come back to a camp that was started anew.</summary>
    public void Keep(BattleInfo battle)
    {
        battles[battle.BattleId] = battle;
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
        using SqliteCommand ask = Command("SELECT 1 FROM battles WHERE id = $id AND ended IS NOT NULL");
        ask.Parameters.AddWithValue("$id", battle);
        return ask.ExecuteScalar() is not null;
    }

    /// <summary>The battles that were being played when the last run ended.</summary>
    public List<BattleInfo> Running()
    {
        var all = new List<BattleInfo>();
        using SqliteCommand ask = Command("SELECT info FROM battles WHERE ended IS NULL");
        using SqliteDataReader row = ask.ExecuteReader();
        while (row.Read())
            all.Add(BattleInfo.Parser.ParseFrom(row.GetFieldValue<byte[]>(0)));
        return all;
    }

    public void Write()
    {
        // Elsewhere than on Windows a file can be deleted while it is used: it goes on without a name, and would be gone with this program.
        if (!File.Exists(path) && !Try(WriteAnew))
            return;
        if (changed.Count + battles.Count + teams.Count == 0)
            return;
        Try(() =>
        {
            using SqliteTransaction all = file.BeginTransaction();
            WritePlayers();
            WriteBattles();
            WriteTeams();
            all.Commit();
            changed.Clear();
            battles.Clear();
            teams.Clear();
        });
    }

    public void Dispose()
    {
        Write();
        file.Dispose();
        held.Dispose();
    }

    // It holds the keys of running battles.
    void MakeFolder()
    {
        string folder = Path.GetDirectoryName(path)!;
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    // Whoever looks into the file while the camp is open must not hold up its players.
    SqliteConnection NewFile() => new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());

    void Open()
    {
        file.Open();
        using SqliteCommand check = Command("PRAGMA quick_check(1)");
        if (check.ExecuteScalar() is not "ok")
            throw new SqliteException("damaged", Damaged);
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
    }

    void WriteAnew()
    {
        string copy = path + ".new";
        MakeFolder();
        File.Delete(copy);
        using (SqliteCommand save = Command("VACUUM INTO $copy"))
        {
            save.Parameters.AddWithValue("$copy", copy);
            save.ExecuteNonQuery();
        }
        // What is left of the old file would be taken for changes of the new one.
        File.Delete(path + "-wal");
        File.Delete(path + "-shm");
        File.Move(copy, path);
        file.Dispose();
        file = NewFile();
        Open();
        journal.Write($"{path} was deleted or moved away. It has been written again, with all names and wins.");
    }

    void WritePlayers()
    {
        using SqliteCommand set = Command("UPDATE players SET profile = $profile WHERE uid = $uid");
        SqliteParameter profile = set.Parameters.Add("$profile", SqliteType.Text), uid = set.Parameters.Add("$uid", SqliteType.Integer);
        foreach (Player player in changed)
        {
            (profile.Value, uid.Value) = (JsonSerializer.Serialize(player.Profile), long.Parse(player.Uid));
            set.ExecuteNonQuery();
        }
    }

    void WriteBattles()
    {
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
        try
        {
            write();
            if (isStuck)
                journal.Write("names and wins can be kept again");
            isStuck = false;
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            if (!isStuck)
                journal.Write($"NAMES AND WINS CAN'T BE KEPT: {Reason(e)}. This is tried again until it works; until then nobody new can come in.");
            isStuck = true;
        }
        return !isStuck;
    }

    static string Reason(Exception e) => e is SqliteException { SqliteErrorCode: Damaged or NoDatabase } ? "it is damaged. Put a copy of it back, or move it away to begin anew"
        : SqliteMessage().Match(e.Message) is { Success: true } told ? told.Groups[1].Value : e.Message;

    Player? Read(string question, object value)
    {
        using SqliteCommand ask = Command(question);
        ask.Parameters.AddWithValue("$value", value);
        using SqliteDataReader row = ask.ExecuteReader();
        return row.Read()
            ? new Player($"{row.GetInt64(0)}", row.GetString(1), row.GetFieldValue<byte[]>(2), JsonSerializer.Deserialize<Profile>(row.GetString(3))!)
            : null;
    }

    void Run(string text)
    {
        using SqliteCommand command = Command(text);
        command.ExecuteNonQuery();
    }

    SqliteCommand Command(string text)
    {
        SqliteCommand command = file.CreateCommand();
        command.CommandText = text;
        return command;
    }

    [GeneratedRegex("^SQLite Error \\d+: '(.*)'")]
    private static partial Regex SqliteMessage();
}
