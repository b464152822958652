using System.Text.RegularExpressions;
using Microsoft.Data.Sqlite;

namespace LastCamp.Service.People;

/// <summary>
/// The file in which a camp keeps its players, and one copy of it for each of the last days. Should it be lost, emptied or damaged,
/// the last sound copy takes its place by itself.
/// </summary>
sealed partial class CampFile : IDisposable
{
    // SQLite's codes.
    const int Damaged = 11, NoDatabase = 26;

    const int CopiesKept = 7;

    const string Tables = """
        CREATE TABLE IF NOT EXISTS players(uid INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL, known TEXT NOT NULL UNIQUE, key BLOB NOT NULL, profile TEXT NOT NULL);
        CREATE TABLE IF NOT EXISTS battles(id TEXT PRIMARY KEY, info BLOB, ended INTEGER);
        CREATE TABLE IF NOT EXISTS teams(id TEXT PRIMARY KEY, info BLOB NOT NULL, seen INTEGER NOT NULL);
        """;

    readonly string path, copies;
    readonly FileStream held;
    readonly Journal journal;
    readonly Action<SqliteConnection> prepare;

    SqliteConnection file = null!;
    long copied;

    /// <summary>"prepare" gets each connection before it is used.</summary>
    /// <exception cref="IOException">The folder or its file can't be used.</exception>
    public CampFile(string folder, Journal journal, Action<SqliteConnection> prepare)
    {
        (this.journal, this.prepare) = (journal, prepare);
        (path, copies) = (Path.Combine(folder, "camp.db"), Path.Combine(folder, "copies"));
        MakePrivate(folder);
        held = Hold(folder);
        try
        {
            if (!File.Exists(path) && Copies().Length == 0)
                Begin();
            Open();
        }
        catch (Exception e)
        {
            Dispose();
            if (e is SqliteException)
                throw new IOException($"{path} can't be used: {Reason(e)}.", e);
            throw;
        }
    }

    public SqliteTransaction Change() => file.BeginTransaction();

    public SqliteCommand Command(string text)
    {
        SqliteCommand command = file.CreateCommand();
        command.CommandText = text;
        return command;
    }

    /// <summary>Waits until the disk itself has everything.</summary>
    public void Flush() => Run(file, "PRAGMA wal_checkpoint");

    /// <summary>Keeps how everything stands, in place of what was kept earlier today.</summary>
    public void Copy()
    {
        using SqliteCommand count = Command("SELECT total_changes()");
        long changes = (long)count.ExecuteScalar()!;
        if (changes == copied)
            return;
        MakePrivate(copies);
        SaveAs(Path.Combine(copies, $"camp-{DateTime.Now:yyyy-MM-dd}.db"));
        foreach (string old in Copies().Skip(CopiesKept))
            File.Delete(old);
        copied = changes;
        // This program remembers what the disk may have spoilt since.
        bool isSound;
        using (SqliteConnection stored = Connect(path))
            isSound = IsSound(stored);
        if (!isSound)
            WriteAnew();
    }

    /// <summary>Elsewhere than on Windows a file can be deleted or emptied while it is used. What this program still has of it would be gone with it.</summary>
    public bool IsGone => new FileInfo(path) is not { Exists: true, Length: > 0 };

    public void WriteAnew()
    {
        MakePrivate(Path.GetDirectoryName(path)!);
        SaveAs(path);
        file.Dispose();
        Open();
        journal.Write($"{path} was deleted, damaged or moved away. It has been written again, with all names and wins.");
    }

    /// <summary>Puts the last sound copy in the place of a file that can't be read any more.</summary>
    /// <exception cref="IOException">There is none.</exception>
    public void Restore()
    {
        string next = path + ".new";
        foreach (string copy in Copies())
        {
            File.Copy(copy, next, overwrite: true);
            using (SqliteConnection trial = Connect(next))
            {
                if (!IsSound(trial))
                    continue;
                // Whoever came after the copy is forgotten, but may stand in lists of friends: nobody else shall get his number.
                Run(trial, "UPDATE sqlite_sequence SET seq = seq + 100000");
            }
            file?.Dispose();
            string damaged = path + ".damaged";
            foreach (string part in (string[])["-shm", "-wal", ""])
            {
                if (File.Exists(path + part))
                    File.Move(path + part, damaged + part, overwrite: true);
            }
            File.Move(next, path);
            journal.Write($"{path} WAS LOST OR DAMAGED. The camp goes on with its copy from {File.GetLastWriteTime(copy):yyyy-MM-dd HH:mm}. Who came or won after that is forgotten. A damaged file is left as {damaged}.");
            Open();
            return;
        }
        throw new IOException($"{path} is lost or damaged, and {copies} has no sound copy of it. Put one in its place, or delete the whole folder to begin anew.");
    }

    public void Dispose()
    {
        file?.Dispose();
        held.Dispose();
    }

    /// <summary>What a disk that is full, damaged or closed to this program makes of reading and writing.</summary>
    public static bool IsTrouble(Exception e) => e is SqliteException or IOException or UnauthorizedAccessException;

    public static bool IsDamage(Exception e) => e is SqliteException { SqliteErrorCode: Damaged or NoDatabase };

    public static string Reason(Exception e) => SqliteMessage().Match(e.Message) is { Success: true } told ? told.Groups[1].Value : e.Message;

    /// <summary>The latest comes first.</summary>
    string[] Copies() => Directory.Exists(copies) ? [.. Directory.GetFiles(copies, "camp-*.db").OrderDescending(StringComparer.Ordinal)] : [];

    // It holds the keys of running battles.
    static void MakePrivate(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    // Two camps would overwrite each other's players, and give up each other's battles.
    static FileStream Hold(string folder)
    {
        try
        {
            return new FileStream(Path.Combine(folder, "camp.lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e)
        {
            throw new IOException($"{e.Message.TrimEnd('.')}. Perhaps a camp that keeps its players in {folder} is open already; --data takes another folder.", e);
        }
    }

    // It is there as a whole or not at all: a file without players is always one that has lost them.
    void Begin()
    {
        string next = path + ".new";
        File.Delete(next);
        using (SqliteConnection file = Connect(next))
            Run(file, Tables);
        File.Move(next, path);
    }

    void Open()
    {
        // What lies beside an empty file is lost as soon as that is opened.
        if (IsGone || !IsSound(file = Connect(path)))
        {
            Restore();
            return;
        }
        copied = -1;
        Run(file, Tables);
        Run(file, "PRAGMA journal_mode = WAL");
        Run(file, "PRAGMA synchronous = NORMAL");
        prepare(file);
    }

    static bool IsSound(SqliteConnection file)
    {
        try
        {
            using SqliteCommand check = file.CreateCommand();
            check.CommandText = "SELECT (SELECT count(*) FROM sqlite_schema WHERE name = 'players') || (SELECT * FROM pragma_integrity_check)";
            return check.ExecuteScalar() is "1ok";
        }
        catch (SqliteException e) when (IsDamage(e))
        {
            return false;
        }
    }

    void SaveAs(string target)
    {
        string next = target + ".new";
        File.Delete(next);
        try
        {
            using SqliteCommand save = Command("VACUUM INTO $next");
            save.Parameters.AddWithValue("$next", next);
            save.ExecuteNonQuery();
        }
        catch (SqliteException)
        {
            // Half a copy would only fill the disk.
            File.Delete(next);
            throw;
        }
        // What is left of an older file would be taken for changes of the new one.
        File.Delete(target + "-wal");
        File.Delete(target + "-shm");
        File.Move(next, target, overwrite: true);
    }

    // Whoever looks into the file while the camp is open must not hold up its players.
    static SqliteConnection Connect(string path)
    {
        var file = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        file.Open();
        return file;
    }

    static void Run(SqliteConnection file, string text)
    {
        using SqliteCommand command = file.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }

    [GeneratedRegex("^SQLite Error \\d+: '(.*)'")]
    private static partial Regex SqliteMessage();
}
