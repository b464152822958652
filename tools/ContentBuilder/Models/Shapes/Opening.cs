namespace LastCamp.ContentBuilder;

/// <summary>A hole in a wall: where it begins along the wall and above its foot, and its size.</summary>
readonly record struct Opening(float X, float Y, float Width, float Height)
{
    internal bool Holds(float x, float y) => x > X && x < X + Width && y > Y && y < Y + Height;
}
