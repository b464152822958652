namespace LastCamp.Engine;

/// <summary>What went wrong with the file of the preferences.</summary>
public enum PrefsTrouble
{
    None,

    /// <summary>It was lost or damaged, and the copy before it took its place.</summary>
    Restored,

    /// <summary>Neither could be read.</summary>
    Lost,

    Unwritable,
}
