namespace LastCamp.Engine;

/// <summary>Sparks, smoke, dust: many small pictures that live for a moment.</summary>
public sealed class Particles : Renderer
{
    /// <summary>New ones a second.</summary>
    public float Rate;

    public bool PlayOnStart = true;

    public bool Playing { get; private set; }

    public void Play() => Playing = true;
    public void Stop() => Playing = false;

    public void Restart()
    {
        Stop();
        Play();
    }
}
