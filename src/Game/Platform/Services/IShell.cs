namespace LastCamp.Game.Platform;

/// <summary>What the device has beside the engine: the player's accounts, his leave to use microphone and camera, and what draws.</summary>
public interface IShell
{
    /// <summary>The device draws better with OpenGL.</summary>
    bool PrefersOpenGl { get; }

    /// <summary>Whether the game draws with Vulkan from its next start on.</summary>
    bool UsesVulkan { get; set; }

    bool HasPermission(string name);

    /// <summary>Asks the player; what he answers shows in <see cref="HasPermission"/>.</summary>
    void RequestPermission(string name);

    /// <summary>Calls a service of the accounts by its name. Answers come to <see cref="XoSdkListener"/>.</summary>
    void Call(string method, params object[] arguments);
}
