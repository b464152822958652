namespace LastCamp.ContentBuilder;

/// <summary>A line of an authored file, as messages name it.</summary>
readonly record struct Place(string File, int Line)
{
    public override string ToString() => $"{File}({Math.Max(1, Line)})";
}
