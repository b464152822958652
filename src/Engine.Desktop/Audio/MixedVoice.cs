namespace LastCamp.Engine.Desktop;

/// <summary>One playing sound in the mixer. The main thread sets where it should go, the mixing thread follows without steps.</summary>
sealed class MixedVoice(Voice voice, uint id, Samples samples)
{
    internal readonly Voice Voice = voice;
    internal readonly uint Id = id;
    internal readonly Samples Samples = samples;

    // Written by the main thread.
    internal volatile float Left, Right;
    internal volatile float Cutoff = 20000;
    internal volatile bool Stopping;

    // Written by the mixing thread.
    internal volatile bool Done;
    internal double At;
    internal float LeftNow = -1, RightNow, Fade = 1;
    internal float LowLeft, LowRight;

    /// <summary>Samples of the output until it begins: distant shots are seen before they are heard.</summary>
    internal int Delay;
    internal float Pitch = 1;
    internal bool Loop;

    /// <summary>How loud it is now, to know which to give up.</summary>
    internal float Loudness => Left + Right;
}
