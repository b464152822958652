namespace LastCamp.Game.Platform;

/// <summary>What a voice service tells; the numbers are its own.</summary>
enum VoiceEvent
{
    Initialized = 0, InitializeFailed = 1, Joined = 2, JoinFailed = 3, Left = 5, MicrophonePermission = 12,
    SpeakingBegins = 20, SpeakingEnds = 21, OwnLevel = 22, OwnSpeakingBegins = 29, OwnSpeakingEnds = 30, OtherLevel = 66,
}
