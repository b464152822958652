namespace LastCamp.Game.Animation;

/// <summary>Shows a part of a body in its own colours, or in those that mark an opponent from afar.</summary>
public sealed class TeamColors : Component
{
    /// <summary>The renderers of the levels of detail, finest first.</summary>
    public SkinnedRenderer?[] Levels = [];

    public Mesh?[] Own = [];
    public Mesh?[] Enemy = [];

    public void Show(bool enemy)
    {
        Mesh?[] shown = enemy ? Enemy : Own;
        for (int i = 0; i < Levels.Length && i < shown.Length; i++)
        {
            if (Levels[i] is { } renderer && shown[i] is { } mesh)
                renderer.Mesh = mesh;
        }
    }
}
