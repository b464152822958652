namespace LastCamp.Engine;

/// <summary>The picture of a letter and where it stands, in pixels from the start of its line's foot.</summary>
public readonly record struct Glyph(Texture Picture, V2 At, V2 Size, V2 From, V2 To);
