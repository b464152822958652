namespace LastCamp.Game.Combat;

/// <summary>Sounds that come from what skills have put into the world, wherever it is shown.</summary>
static class SkillSounds
{
    public static void Play(SpecialActionObj source, int sound)
    {
        if (sound != 0 && source.ViewGameObj is { } body)
            SoundManager.PlaySound(sound, body, false);
    }
}
