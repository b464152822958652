namespace LastCamp.Game.App;

public sealed partial class GameAssetManager
{
    /// <summary>A shader of the loaded shader bundle by its name.</summary>
    public Shader? FindShader(string name) => null;
}
