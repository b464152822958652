namespace LastCamp.ContentBuilder;

/// <summary>An element of a screen with all that its kinds bring, before it becomes a node.</summary>
sealed class ScreenElement(string name, Place at)
{
    internal string Name { get; } = name;
    internal Place At { get; } = at;

    /// <summary>Where it hangs on its parent: T, M or B, then L, C or R; a star stretches along with the parent.</summary>
    internal string Anchor { get; set; } = "TL";

    /// <summary>Its upper left corner and its size inside the parent, as sums in which w and h are the parent's.</summary>
    internal string Corner { get; set; } = "0,0";
    internal string Size { get; set; } = "w,h";

    internal bool Off { get; set; }
    internal List<Type> Components { get; } = [];
    internal List<ScreenSetting> Settings { get; } = [];
    internal List<ScreenElement> Below { get; } = [];

    /// <summary>The path to an element somewhere below, or null.</summary>
    internal string? PathTo(string name)
    {
        foreach (ScreenElement e in Below)
        {
            if (e.Name == name)
                return name;
            if (e.PathTo(name) is { } path)
                return $"{e.Name}/{path}";
        }
        return null;
    }

    internal ScreenElement? Find(string name)
    {
        foreach (ScreenElement e in Below)
        {
            if (e.Name == name)
                return e;
            if (e.Find(name) is { } found)
                return found;
        }
        return null;
    }
}

/// <summary>A value for a component's setting; the later one of a name counts.</summary>
readonly record struct ScreenSetting(string Name, string Value, Place At);
