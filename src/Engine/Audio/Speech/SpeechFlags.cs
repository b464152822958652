namespace LastCamp.Engine;

/// <summary>Where in a talk a packet stands.</summary>
[Flags]
public enum SpeechFlags : byte
{
    None = 0,
    First = 1,
    Last = 2,
}
