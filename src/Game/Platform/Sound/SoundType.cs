namespace LastCamp.Game.Platform;

/// <summary>What a volume setting is for.</summary>
[AutoRegistLua]
public enum SoundType
{
    amb,
    music,
    sfx,
    voc,
}
