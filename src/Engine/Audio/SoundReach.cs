namespace LastCamp.Engine;

/// <summary>Shots and blasts come in two versions, of which one gives way to the other with distance.</summary>
public enum SoundReach
{
    All,
    Close,
    Distant,
}
