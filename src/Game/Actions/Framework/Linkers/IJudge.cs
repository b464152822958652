namespace LastCamp.Game.Actions.Framework;

/// <summary>A condition for something to live on.</summary>
public interface IJudge
{
    /// <summary>Asked once a logic frame; false ends the owner.</summary>
    bool judge();

    void dispose();

    /// <summary>The condition is no longer needed and goes without consequence.</summary>
    bool discard { get; set; }
}
