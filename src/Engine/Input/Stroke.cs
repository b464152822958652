namespace LastCamp.Engine;

/// <summary>A key as menus and text fields hear it: in order, and again and again while it is held.</summary>
/// <param name="Key">Letters count by what is printed on them, not by their place.</param>
/// <param name="Command">Ctrl was held, or what stands for it on this system.</param>
/// <param name="TextBefore">How much of the frame's text was typed before it.</param>
public readonly record struct Stroke(Key Key, bool Shift = false, bool Command = false, bool Repeats = false, int TextBefore = 0);
