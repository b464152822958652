namespace LastCamp.Game.Render;

/// <summary>Lets the settings menu ask and choose what the device draws with.</summary>
[AutoRegistLua]
public sealed class GameDrawApiSettings : SingletonT<GameDrawApiSettings>
{
    public bool preferES() => DesktopShell.Current.PrefersOpenGl;

    /// <summary>1 for Vulkan, 0 for OpenGL.</summary>
    public void SetDrawApi(int IsVulkan) => DesktopShell.Current.UsesVulkan = IsVulkan != 0;

    public int GetDrawApi() => DesktopShell.Current.UsesVulkan ? 1 : 0;
}
