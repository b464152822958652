namespace LastCamp.Game.Platform;

/// <summary>The one way by which the game plays sound.</summary>
public static class SoundManager
{
    public static void Play(int id) { }
    public static void Play(string bankName, string eventName, Node? at) { }
    public static void PlaySound(int id, Node? at, bool isMe) { }
    public static void Stop(int id, Node? at) { }
    public static void PlayBattleCommonSound(CommonSoundType type, Node? at) { }
    public static void PlayPickupSound(GameEnum.ItemType type) { }
    public static void PlayVoice(int charId, GameEnum.CharacterVoice voice, Node? at) { }
    public static void Stop(int id) { }
    public static void ClearAllBanks() { }
    public static void PlayBackGroundSound() { }
    public static void PlayWeaponSound(WeaponSoundType type, Gun gun, bool isMe) { }

    /// <summary>A shot on a surface, by its name.</summary>
    public static void PlayHitMaterialSound(string type, Node at, bool isMe) { }

    /// <summary>A shot on a body, by the tag of its part.</summary>
    public static void PlayHitBodySound(string type, Node at, bool isMe) { }
    public static void StopAllWeapon() { }
    public static void SwitchLanguage() { }
    public static void PlayUltimateSkillAvaliable(int charId) { }
    public static void SetHeartbeatState(bool isHealthy) { }
}
