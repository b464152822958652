namespace LastCamp.Engine;

/// <summary>A function of the scripts. Calls pass their values without making objects of them.</summary>
public sealed class LuaFunction
{
    /// <summary>Given back to the scripts; calls then do nothing.</summary>
    public bool Released { get; private set; }

    public void Send() { }
    public void Send<T1>(T1 a) { }
    public void Send<T1, T2>(T1 a, T2 b) { }
    public void Send<T1, T2, T3>(T1 a, T2 b, T3 c) { }
    public void Send<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) { }
    public void Send<T1, T2, T3, T4, T5>(T1 a, T2 b, T3 c, T4 d, T5 e) { }
    public void Send<T1, T2, T3, T4, T5, T6>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) { }
    public void Send<T1, T2, T3, T4, T5, T6, T7>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) { }
    public void Send<T1, T2, T3, T4, T5, T6, T7, T8>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) { }
    public void Send<T1, T2, T3, T4, T5, T6, T7, T8, T9>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i) { }
    public void Send<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i, T10 j) { }
}
