namespace LastCamp.Game.Platform;

/// <summary>The hum of a lift while it moves, and its jolt when it stops.</summary>
public struct MotorSound
{
    bool running;

    public void Set(bool runs, Node at)
    {
        if (runs == running)
            return;
        running = runs;
        if (runs)
            SoundManager.PlaySound(GameSoundId.Lift, at, isMe: true);
        else
            SoundManager.Stop(GameSoundId.Lift, at);
    }
}
