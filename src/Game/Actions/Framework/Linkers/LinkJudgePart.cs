namespace LastCamp.Game.Actions.Framework;

/// <summary>The bonds of one battle object, and the conditions under which it lives on.</summary>
public sealed class LinkJudgePart
{
    readonly List<IJudge> overJudgeList = [];
    readonly List<Linker> linkerList = [];
    ObjBase? obj;
    Action? deadFun;

    internal IEnumerable<Linker> Linkers => linkerList;
    internal bool HasJudges => overJudgeList.Count > 0;

    /// <summary>Binds the part to its owner; <paramref name="deadFun"/> runs when a condition fails.</summary>
    public void Init(ObjBase obj, Action? deadFun)
    {
        OnReset();
        this.obj = obj;
        this.deadFun = deadFun;
    }

    public ObjBase? getObjBase() => obj;

    public T addLinker<T>(T linker) where T : Linker
    {
        if (linkerList.Contains(linker))
            return linker;
        linker.Driver = this;
        linkerList.Add(linker);
        return linker;
    }

    public T addOverJudge<T>(T jude) where T : IJudge
    {
        if (!overJudgeList.Contains(jude))
            overJudgeList.Add(jude);
        return jude;
    }

    /// <summary>Asks the judges, on logic frames. After one has failed the others wait for the next frame.</summary>
    public void SynUpdate()
    {
        for (int i = 0; i < overJudgeList.Count;)
        {
            IJudge judge = overJudgeList[i];
            bool lives = judge.judge();
            if (lives && !judge.discard)
            {
                i++;
                continue;
            }
            overJudgeList.Remove(judge);
            judge.dispose();
            if (lives)
                continue;
            deadFun?.Invoke();
            return;
        }
    }

    /// <summary>Runs the linkers, after everybody has moved.</summary>
    public void LateUpdate()
    {
        for (int i = 0; i < linkerList.Count;)
        {
            Linker linker = linkerList[i];
            bool over = linker.discard || linker.doLink();
            // A linker may have ended its owner, and with it this list.
            if (i >= linkerList.Count || linkerList[i] != linker)
                return;
            if (!over)
            {
                i++;
                continue;
            }
            linkerList.RemoveAt(i);
            linker.Driver = null;
            linker.dispose();
        }
    }

    /// <summary>Lets what is linked follow in a picture, too.</summary>
    public void Show(float seconds)
    {
        foreach (Linker linker in linkerList)
            linker.Show(seconds);
    }

    /// <summary>Ends all bonds and conditions.</summary>
    public void OnReset()
    {
        // One by one from the list, since ending a bond may end others with it.
        while (linkerList.Count > 0)
        {
            Linker linker = linkerList[^1];
            linkerList.RemoveAt(linkerList.Count - 1);
            linker.Driver = null;
            linker.dispose();
        }
        while (overJudgeList.Count > 0)
        {
            IJudge judge = overJudgeList[^1];
            overJudgeList.RemoveAt(overJudgeList.Count - 1);
            judge.dispose();
        }
    }

    public void Release()
    {
        OnReset();
        obj = null;
        deadFun = null;
    }
}
