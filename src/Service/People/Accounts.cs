using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace LastCamp.Service.People;

/// <summary>
/// All that outlives a run, in one file: players, and the battles that are being played. Only the lobby's thread uses it.
/// Changed players are written together, now and then.
/// </summary>
sealed class Accounts : IDisposable
{
    const string Columns = "SELECT uid, name, key, profile FROM players WHERE ";

    readonly SqliteConnection file;
    readonly HashSet<Player> changed = [];

    public Accounts(string folder)
    {
        // It holds the keys of running battles.
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = Path.Combine(folder, "camp.db"), Pooling = false }.ToString());
        file.Open();
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        Run("CREATE TABLE IF NOT EXISTS players(uid INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, known TEXT NOT NULL UNIQUE, key BLOB NOT NULL, profile TEXT NOT NULL)");
        Run("CREATE TABLE IF NOT EXISTS battles(id TEXT PRIMARY KEY, info BLOB, ended INTEGER)");
        Run("DELETE FROM battles WHERE ended < unixepoch() - 86400");
    }

    /// <summary>Who has this name, however it is written.</summary>
    public Player? Named(string name) => Read(Columns + "known = $value", name.ToLowerInvariant());

    public Player? Find(string uid) => long.TryParse(uid, out long number) ? Read(Columns + "uid = $value", number) : null;

    public Player Add(string name, byte[] key)
    {
        using SqliteCommand add = Command("INSERT INTO players(name, known, key, profile) VALUES($name, $known, $key, '{}') RETURNING uid");
        add.Parameters.AddWithValue("$name", name);
        add.Parameters.AddWithValue("$known", name.ToLowerInvariant());
        add.Parameters.AddWithValue("$key", key);
        return new Player($"{add.ExecuteScalar()}", name, key, new Profile());
    }

    public void Changed(Player player) => changed.Add(player);

    /// <summary>Keeps how a battle stands, so that it can come back to a camp that was started anew.</summary>
    public void Keep(BattleInfo battle)
    {
        using SqliteCommand set = Command("INSERT OR REPLACE INTO battles(id, info) VALUES($id, $info)");
        set.Parameters.AddWithValue("$id", battle.BattleId);
        set.Parameters.AddWithValue("$info", battle.ToByteArray());
        set.ExecuteNonQuery();
    }

    /// <summary>Writes all changes together with the end of a battle: its results count once, whatever happens next.</summary>
    public void End(string battle)
    {
        using SqliteTransaction all = file.BeginTransaction();
        WriteChanged();
        using SqliteCommand end = Command("UPDATE battles SET info = NULL, ended = unixepoch() WHERE id = $id");
        end.Parameters.AddWithValue("$id", battle);
        end.ExecuteNonQuery();
        all.Commit();
        changed.Clear();
    }

    public bool HasEnded(string battle)
    {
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
        if (changed.Count == 0)
            return;
        using SqliteTransaction all = file.BeginTransaction();
        WriteChanged();
        all.Commit();
        changed.Clear();
    }

    public void Dispose()
    {
        Write();
        file.Dispose();
    }

    void WriteChanged()
    {
        using SqliteCommand set = Command("UPDATE players SET profile = $profile WHERE uid = $uid");
        SqliteParameter profile = set.Parameters.Add("$profile", SqliteType.Text), uid = set.Parameters.Add("$uid", SqliteType.Integer);
        foreach (Player player in changed)
        {
            (profile.Value, uid.Value) = (JsonSerializer.Serialize(player.Profile), long.Parse(player.Uid));
            set.ExecuteNonQuery();
        }
    }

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
}
