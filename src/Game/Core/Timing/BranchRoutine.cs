using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>Yielded by a <see cref="CustomRoutine"/> to let another routine run beside it.</summary>
public sealed class BranchRoutine(IEnumerator branch)
{
    public IEnumerator GetBranch() => branch;
}
