/*
 * Runs a stack of enumerators, of which the top one is at work. MoveNext steps the top until it
 * yields something that must wait for a later step. Nested routines and the waits for an AsyncOp
 * or for branches are pushed and entered in the same call, and a finished one is popped so that
 * the one below goes on at once. Branches are started through RoutineRunner instead and listed for
 * WaitForAll.
 */
using System.Collections;

namespace LastCamp.Game.Core;

/// <summary>A routine that runs nested ones in the same step, and may let branches run beside it and wait for them.</summary>
public sealed class CustomRoutine : IEnumerator
{
    readonly Stack<IEnumerator> stack = new();
    readonly List<IEnumerator> branches = [];

    public CustomRoutine(IEnumerator routine) => stack.Push(routine);

    /// <summary>
    /// Shows the driver of this routine what the innermost one yielded, such as a Wait.
    /// </summary>
    public object? Current => stack.TryPeek(out IEnumerator? top) ? top.Current : null;

    public bool MoveNext()
    {
        while (stack.TryPeek(out IEnumerator? top))
        {
            if (!top.MoveNext())
            {
                stack.Pop();
                continue;
            }
            switch (top.Current)
            {
                case null:
                    return true;
                case IEnumerator nested:
                    stack.Push(nested);
                    break;
                case AsyncOp op:
                    stack.Push(WaitFor(op));
                    break;
                case BranchRoutine branch:
                    branches.Add(RoutineRunner.RunRoutine(branch.GetBranch()));
                    break;
                case WaitForBranches wait:
                    stack.Push(WaitForAll(wait));
                    break;
                case Wait or WaitReal or Routine:
                    return true;
                // An unknown object costs one step, as null does, after a warning.
                default:
                    Log.Write(Level.Warning, $"A routine can't wait for a {top.Current.GetType().Name}");
                    return true;
            }
        }
        return false;
    }

    /// <summary>Goes back to the first routine and starts it anew, if it can.</summary>
    public void Reset()
    {
        while (stack.Count > 1)
            stack.Pop();
        // Iterators written with yield throw NotSupportedException on Reset.
        if (stack.TryPeek(out IEnumerator? first))
            first.Reset();
    }

    static IEnumerator WaitFor(AsyncOp op)
    {
        while (!op.Done)
            yield return null;
    }

    IEnumerator WaitForAll(WaitForBranches wait)
    {
        // Works on a copy, so branches started after this point are not part of this wait.
        IEnumerator[] all = [.. branches];
        for (int i = 0; i < all.Length; i++)
        {
            yield return all[i];
            wait.OnProgress((float)i / all.Length);
        }
    }
}
