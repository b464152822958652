namespace LastCamp.Game.App;

/// <summary>Tells the player what has gone wrong, in words that need no script, and offers a way on.</summary>
sealed class Troubles(Action restart)
{
    // Keys of texts.
    const int Again = 83, Exit = 84, NoStart = 109, ScriptsDamaged = 110, FilesDamaged = 111, ScriptFailed = 112, FileFailed = 113;
    const int SettingsRestored = 114, SettingsLost = 115, SettingsUnwritable = 116, Restart = 117;

    BuiltinNotice? notice;
    PrefsTrouble told;
    string? firstFile, firstError;

    internal void OfScript(string error)
    {
        firstError ??= error;
        Tell(ScriptFailed, error);
    }

    internal void OfFile(string name)
    {
        firstFile ??= name;
        Tell(FileFailed, name);
    }

    /// <summary>Each fault of the settings' file is told once.</summary>
    internal void CheckSettings()
    {
        if (Prefs.Trouble == told || notice)
            return;
        told = Prefs.Trouble;
        int what = told switch { PrefsTrouble.Restored => SettingsRestored, PrefsTrouble.Lost => SettingsLost, _ => SettingsUnwritable };
        notice = BuiltinNotice.Show(TextOf(what), Peer.Current.Settings.Writable ?? "");
    }

    /// <summary>The start has come to nothing: nobody shall look at a loading bar for ever.</summary>
    internal void GiveUp()
    {
        string why = firstFile is null && firstError is not null ? $"{TextOf(ScriptsDamaged)}\n\n{firstError}" : $"{TextOf(FilesDamaged)}\n\n{firstFile}";
        Log.Write(Level.Error, $"{TextOf(NoStart)}. {why.TrimEnd().Replace("\n\n", " ", StringComparison.Ordinal)}");
        Forget();
        BuiltinDialog.Show(TextOf(NoStart), why, TextOf(Again), TextOf(Exit), restart, Engine.App.Quit);
    }

    internal void Forget()
    {
        if (notice)
            notice.Node.Destroy();
        (notice, firstFile, firstError) = (null, null, null);
    }

    // The first fault is the cause of those after it.
    void Tell(int what, string detail)
    {
        if (notice && notice.HasRemedy)
            return;
        if (notice)
            notice.Node.Destroy();
        notice = BuiltinNotice.Show(TextOf(what), detail, TextOf(Restart), restart);
    }

    static string TextOf(int key) => Localization.Instance.GetBuiltinText(key);
}
