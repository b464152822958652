namespace LastCamp.Engine;

/// <summary>An opened film, whose pictures are read one after the other.</summary>
public interface IFilm : IDisposable
{
    int Width { get; }
    int Height { get; }
    int Count { get; }

    /// <summary>How long a picture is seen.</summary>
    float SecondsOf(int picture);

    /// <summary>Unpacks a picture, which must follow the one before. Rows run from the bottom.</summary>
    void Read(int picture, Rgba[] pixels);
}
