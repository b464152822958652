namespace LastCamp.Game.Platform;

/// <summary>What the device has beside the engine: the player's accounts, and his leave to use microphone and camera.</summary>
public interface IShell
{
    bool HasPermission(string name);

    /// <summary>Asks the player; what he answers shows in <see cref="HasPermission"/>.</summary>
    void RequestPermission(string name);

    /// <summary>Calls a service of the accounts by its name. Answers come to <see cref="XoSdkListener"/>.</summary>
    void Call(string method, params object[] arguments);
}
