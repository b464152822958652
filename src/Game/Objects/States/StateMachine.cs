namespace LastCamp.Game.Objects;

/// <summary>Runs one state of its owner at a time. Characters have one, and so does the battle-royale mode for its phases.</summary>
public sealed class StateMachine<T>(T owner) where T : class
{
    readonly OrderedDictionary<int, State<T>> m_dicState = [];
    State<T>? m_curState;

    /// <summary>The state before the last change to a different one; 0 until then.</summary>
    public int BeforeStateId { get; private set; }

    public T GetOwner() => owner;
    public State<T>? GetCurState() => m_curState;
    public int GetCurStateID() => m_curState?.GetStateID() ?? -1;

    public void RegisterState(State<T> s) => m_dicState.TryAdd(s.GetStateID(), s);
    public void UnRegisterState(int nStateID) => m_dicState.Remove(nStateID);

    public void UnRegisterAllState()
    {
        foreach (State<T> s in m_dicState.Values)
            s.Release();
        m_dicState.Clear();
    }

    public bool EnterStateChk(int nStateID) => m_dicState.TryGetValue(nStateID, out State<T>? s) && s.EnterStateChk(nStateID);

    /// <summary>Changes to a state, with <paramref name="EnterCheck"/> only when the state agrees. An unknown state changes nothing.</summary>
    public void ChangeState(int nStateID, object? param, bool EnterCheck)
    {
        if (!EnterCheck || EnterStateChk(nStateID))
            onChangeState(nStateID, param);
    }

    public void onChangeState(int nStateID, object? param)
    {
        if (!m_dicState.TryGetValue(nStateID, out State<T>? next))
            return;
        if (m_curState is { } before)
        {
            int id = before.GetStateID();
            before.Leave();
            if (id != nStateID)
                BeforeStateId = id;
        }
        m_curState = next;
        next.Enter(param);
    }

    /// <summary>The owner starts a new life: nothing of the last one may show.</summary>
    public void Forget()
    {
        BeforeStateId = 0;
        foreach (State<T> s in m_dicState.Values)
            s.Forget();
    }

    public void Update() => m_curState?.Update();
    public void OnEvent(string nEventID, CmdEvtBase evtBase) => m_curState?.OnEvent(nEventID, evtBase);
}
