namespace LastCamp.Game.Actions.Framework;

/// <summary>Keeps two things together for a while.</summary>
public interface ILinker
{
    /// <summary>One pass; true when the bond is over.</summary>
    bool doLink();

    void dispose();
}
