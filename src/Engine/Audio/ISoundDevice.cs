namespace LastCamp.Engine;

/// <summary>Makes voices heard.</summary>
public interface ISoundDevice
{
    void Start(Voice voice);

    /// <summary>Ends a voice softly, and marks it as over.</summary>
    void Stop(Voice voice);
}
