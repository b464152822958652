namespace LastCamp.Game.Tests.Platform;

/// <summary>A sound device that notes which recipes start. Loops play until they are stopped, all else is over at once.</summary>
sealed class Ears : ISoundDevice
{
    public List<string> Heard { get; } = [];

    /// <summary>The shots of all gun loops that have ended, as heard from close by.</summary>
    public int LoopShots { get; private set; }

    public static string[] Loops => [.. Peer.Current.Get<AudioFront>().Voices.Where(static v => !v.Over).Select(static v => v.Sound!.Play).Order()];

    public void Start(Voice voice)
    {
        Heard.Add(voice.Clip is { Frames: > 0 } ? voice.Sound!.Play : "nothing");
        voice.Over = !voice.Loop;
    }

    public void Stop(Voice voice)
    {
        if (voice.Sound is { Shots: > 0, Reach: not SoundReach.Distant })
            LoopShots += voice.Shots;
        voice.Over = true;
    }
}
