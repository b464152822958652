namespace LastCamp.Game.App;

/// <summary>
/// The content that this device has downloaded: whole files lie in one folder, those on their way in another. Several programs may read it
/// at once, but whoever brings it up to date has it alone.
/// </summary>
sealed class ContentFolder
{
    const string LockName = "content.lock", Unfinished = ".new";

    readonly string files, parts, lockFile;
    FileStream? held;

    internal ContentFolder(string home)
    {
        files = Path.Combine(home, AssetBundleConst.AssetBundleFolderSigned);
        parts = Path.Combine(home, AssetBundleConst.AssetBundleTempFolder);
        lockFile = Path.Combine(home, LockName);
        File_Utils.CreateDirectory(files);
        File_Utils.CreateDirectory(parts);
    }

    /// <summary>Runs before each change of the disk, with the file that is about to change, so that a test can end the program there.</summary>
    internal Action<string>? Changing { get; set; }

    internal long Free => new DriveInfo(Path.GetFullPath(files)).AvailableFreeSpace;

    /// <summary>Takes the folder for as long as the program runs, alone or beside others; false when others don't let it.</summary>
    internal bool Hold(bool alone)
    {
        Release();
        try
        {
            held = alone
                ? new FileStream(lockFile, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)
                : new FileStream(lockFile, FileMode.OpenOrCreate, FileAccess.Read, FileShare.Read);
        }
        catch (Exception e) when (IsFault(e))
        {
            return false;
        }
        return true;
    }

    internal void Release()
    {
        held?.Dispose();
        held = null;
    }

    internal static bool IsFault(Exception e) => e is IOException or UnauthorizedAccessException;

    /// <summary>The path of a whole file, or null.</summary>
    internal string? Find(AssetBundleFileInfo file)
    {
        string path = Path.Combine(files, file.signedFileName);
        return LengthOf(path) == (long)file.size ? path : null;
    }

    internal byte[]? Read(string name)
    {
        string path = Path.Combine(files, name);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    /// <summary>How much of a file has arrived that isn't whole yet.</summary>
    internal long Begun(AssetBundleFileInfo file) => Math.Max(0, LengthOf(PartOf(file)));

    /// <summary>Where the next bytes of a file go.</summary>
    internal string Continue(AssetBundleFileInfo file)
    {
        string part = PartOf(file);
        Changing?.Invoke(part);
        return part;
    }

    /// <summary>Reads all that has arrived of a file; true when it is what the list promises. It is safe from a loss of power then.</summary>
    internal bool Prove(AssetBundleFileInfo file)
    {
        using var part = new FileStream(PartOf(file), FileMode.Open, FileAccess.ReadWrite, FileShare.Read);
        part.Flush(flushToDisk: true);
        return File_Utils.Sha256(part) == file.sha256;
    }

    /// <summary>Puts a proven file among the whole ones.</summary>
    internal void Place(AssetBundleFileInfo file) => Move(PartOf(file), Path.Combine(files, file.signedFileName));

    /// <summary>Begins a file anew.</summary>
    internal void Drop(AssetBundleFileInfo file) => Delete(PartOf(file));

    /// <summary>Writes a small file that is there whole or not at all.</summary>
    internal void Write(string name, byte[] bytes)
    {
        string part = Path.Combine(parts, name + Unfinished);
        Change(part, () =>
        {
            using var file = new FileStream(part, FileMode.Create);
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        });
        Move(part, Path.Combine(files, name));
    }

    /// <summary>Deletes a whole file that is no longer what the list promises.</summary>
    internal void RemoveAltered(AssetBundleFileInfo file)
    {
        if (Find(file) is { } path && File_Utils.sha256File(path) != file.sha256)
            Delete(path);
    }

    /// <summary>Deletes everything but the files of these names. One that another program holds open waits for the next time.</summary>
    internal void KeepOnly(IReadOnlySet<string> names)
    {
        foreach (string path in (string[])[.. Directory.GetFiles(files), .. Directory.GetFiles(parts)])
        {
            if (names.Contains(Path.GetFileName(path)))
                continue;
            try
            {
                Delete(path);
            }
            catch (Exception e) when (IsFault(e))
            {
                DebugLog.LogWarning("An old file stays until the next start:", e.Message);
            }
        }
    }

    string PartOf(AssetBundleFileInfo file) => Path.Combine(parts, file.signedFileName);

    void Move(string from, string to) => Change(to, () => File.Move(from, to, overwrite: true));

    void Delete(string path) => Change(path, () => File.Delete(path));

    void Change(string path, Action change)
    {
        Changing?.Invoke(path);
        change();
    }

    static long LengthOf(string path) => new FileInfo(path) is { Exists: true } file ? file.Length : -1;
}
