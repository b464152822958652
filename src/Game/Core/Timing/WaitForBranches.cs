namespace LastCamp.Game.Core;

/// <summary>Yielded by a <see cref="CustomRoutine"/> to wait until all its branches have ended.</summary>
public sealed class WaitForBranches(Action<float>? onProgress = null)
{
    public void OnProgress(float progress) => onProgress?.Invoke(progress);
}
