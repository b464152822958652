namespace LastCamp.Game.Platform;

/// <summary>A message between two players; spoken ones have their own kind.</summary>
public readonly record struct ChatMessage(int Type, ulong RequestId, string Sender, string Receiver, string Text, int Seconds)
{
    public const int Voice = 5;
}
