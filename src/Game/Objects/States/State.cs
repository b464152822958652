namespace LastCamp.Game.Objects;

/// <summary>One way in which an owner behaves: which commands it follows and which actions it may start.</summary>
public abstract class State<T> where T : class
{
    protected StateMachine<T>? m_Statemachine;
    protected int m_nStateID;

    protected State(StateMachine<T> machine, int id)
    {
        m_Statemachine = machine;
        m_nStateID = id;
    }

    /// <summary>Whether a checked change into this state may happen; may itself change to another state.</summary>
    public abstract bool EnterStateChk(int nStateID);

    public abstract void Enter(object? param);

    /// <summary>Also called when the state is entered again while it is current.</summary>
    public abstract void Leave();

    /// <summary>Once a logic frame while current.</summary>
    public abstract void Update();

    /// <summary>Drops what the state counts from one entry to the next.</summary>
    public virtual void Forget() { }

    public abstract void Release();
    public abstract void OnEvent(string nEventID, CmdEvtBase evtBase);
    public abstract bool CanDoAction(string ActionLabel);

    public virtual int GetStateID() => m_nStateID;
    public T? GetOwner() => m_Statemachine?.GetOwner();
}
