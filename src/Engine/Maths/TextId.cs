namespace LastCamp.Engine;

/// <summary>A number that stands for a text. It is the same on every machine, and may travel.</summary>
public static class TextId
{
    /// <summary>The parts count as one text.</summary>
    public static int Of(params ReadOnlySpan<string> parts)
    {
        uint hash = 2166136261;
        foreach (string part in parts)
        {
            foreach (char c in part)
                hash = (hash ^ c) * 16777619;
        }
        return (int)hash;
    }
}
