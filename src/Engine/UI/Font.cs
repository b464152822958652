namespace LastCamp.Engine;

public enum Font
{
    /// <summary>Medium weight, for reading.</summary>
    Text,

    /// <summary>Semibold, for names and values.</summary>
    Strong,

    /// <summary>Bold and narrow, for titles, buttons and numbers.</summary>
    Display,
}
