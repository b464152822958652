namespace LastCamp.Engine;

public enum FillKind
{
    None,
    Horizontal,
    Vertical,
    Round,
}
