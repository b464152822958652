namespace LastCamp.Game.Core;

/// <summary>
/// How scripts move, turn and resize things over time. Each builder gives a handle that can be set up and controlled in one chain;
/// what it calls back falls silent once its node has ended.
/// </summary>
[AutoRegistLua]
public sealed partial class ScriptTween
{
    /// <summary>Added to nearly every duration, so that one of 0 still runs and completes.</summary>
    const float Least = 0.00001f;

    const int AboutWorldAxes = 2;

    readonly Tween current;
    readonly Node currentGo;

    ScriptTween(Tween tween, Node go)
    {
        current = tween;
        currentGo = go;
        if (tween is not Engine.Sequence)
            tween.Ease = Engine.Ease.Linear;
    }

    public static ScriptTween Sequence(Node go) => new(Engine.Sequence.Make(go), go);

    /// <summary>Waits and does nothing, where a thing has not what should change.</summary>
    public static ScriptTween NoneTo(Node go, float d) => Run(go, static () => 0, static _ => { }, 0, d);

    /// <summary>Counts from one number to another and tells each new one.</summary>
    public static ScriptTween To(Node go, int start, int end, float d, Action<int> setter)
    {
        int last = start;
        return Run(go, () => start, n =>
        {
            if (n == last)
                return;
            last = n;
            if (go)
                setter(n);
        }, end, d);
    }

    public static ScriptTween MoveTo(Node go, float x, float y, float z, float d) => Run(go, () => go.Position, v => go.Position = v, new V3(x, y, z), d);
    public static ScriptTween MoveBy(Node go, float x, float y, float z, float d) => By(go, new V3(x, y, z), d, (from, to) => go.Position += to - from);
    public static ScriptTween LocalMoveTo(Node go, float x, float y, float z, float d) => Run(go, () => go.LocalPosition, v => go.LocalPosition = v, new V3(x, y, z), d);
    public static ScriptTween LocalMoveBy(Node go, float x, float y, float z, float d) => By(go, new V3(x, y, z), d, (from, to) => go.LocalPosition += to - from);
    public static ScriptTween ScaleTo(Node go, float x, float y, float z, float d) => Run(go, () => go.LocalScale, v => go.LocalScale = v, new V3(x, y, z), d);
    public static ScriptTween ScaleBy(Node go, float x, float y, float z, float d) => By(go, new V3(x, y, z), d, (from, to) => go.LocalScale += to - from);

    public static ScriptTween RotateTo(Node go, float x, float y, float z, float d) => RotateModeTo(go, x, y, z, 0, d);
    public static ScriptTween RotateBy(Node go, float x, float y, float z, float d) => RotateModeBy(go, x, y, z, 0, d);

    /// <summary>Turns the short way (0), by whole turns too (1), or further about the world's (2) or its own axes (3).</summary>
    public static ScriptTween RotateModeTo(Node go, float x, float y, float z, int mode, float d) => mode switch
    {
        0 => Run(go, () => go.Rotation, q => go.Rotation = q, SimMath.Euler(x, y, z), d),
        1 => Run(go, () => go.Euler, e => go.Euler = e, new V3(x, y, z), d),
        _ => RotateModeBy(go, x, y, z, mode, d),
    };

    /// <summary>Turns further by these angles, together with other such turns.</summary>
    public static ScriptTween RotateModeBy(Node go, float x, float y, float z, int mode, float d) => By(go, new V3(x, y, z), d, (from, to) =>
    {
        Q undone = SimMath.Euler(from).Inverse, done = SimMath.Euler(to);
        go.Rotation = mode == AboutWorldAxes ? done * undone * go.Rotation : go.Rotation * undone * done;
    });

    public static ScriptTween PunchPosition(Node go, float x, float y, float z, float d, int vibrato, float elasticity) =>
        new(Tween.Punch(() => go.LocalPosition, v => go.LocalPosition = v, new V3(x, y, z), d + Least, vibrato, elasticity, go), go);

    public static ScriptTween PunchScale(Node go, float x, float y, float z, float d, int vibrato, float elasticity) =>
        new(Tween.Punch(() => go.LocalScale, v => go.LocalScale = v, new V3(x, y, z), d + Least, vibrato, elasticity, go), go);

    public static ScriptTween PunchRotation(Node go, float x, float y, float z, float d, int vibrato, float elasticity) =>
        new(Tween.Punch(() => go.LocalEuler, v => go.LocalEuler = v, new V3(x, y, z), d + Least, vibrato, elasticity, go), go);

    public static ScriptTween ShakePosition(Node go, float d, float x, float y, float z, int vibrato, float randomness, bool fadeOut) =>
        new(Tween.Shake(() => go.LocalPosition, v => go.LocalPosition = v, new V3(x, y, z), d, vibrato, randomness, fadeOut, go), go);

    public static ScriptTween ShakeRotation(Node go, float d, float x, float y, float z, int vibrato, float randomness, bool fadeOut) =>
        new(Tween.Shake(() => go.LocalEuler, v => go.LocalEuler = v, new V3(x, y, z), d, vibrato, randomness, fadeOut, go), go);

    public static ScriptTween ShakeScale(Node go, float d, float x, float y, float z, int vibrato, float randomness, bool fadeOut) =>
        new(Tween.Shake(() => go.LocalScale, v => go.LocalScale = v, new V3(x, y, z), d, vibrato, randomness, fadeOut, go), go);

    public ScriptTween Ease(int kind) => With(t => t.Ease = (Ease)kind);
    public ScriptTween Delay(float seconds) => With(t => t.Delay = seconds);
    public ScriptTween SetAutoKill(bool kills) => With(t => t.AutoKill = kills);

    /// <summary>Repeats; -1 without end. Each time from the start (0), there and back (1), or on from where it ended (2).</summary>
    public ScriptTween Loop(int loops, int kind = 0) => With(t => (t.Loops, t.LoopKind) = (loops, (LoopKind)kind));

    /// <summary>Starts at the goal and comes back to where the thing was.</summary>
    public ScriptTween From() => With(static t => t.Reverse());

    /// <summary>Lets another one run after all that this sequence holds.</summary>
    public ScriptTween Append(ScriptTween other) => With(t => (t as Engine.Sequence)?.Append(other.current));

    /// <summary>Lets another one run from the start of this sequence on.</summary>
    public ScriptTween Insert(ScriptTween other) => With(t => (t as Engine.Sequence)?.Insert(0, other.current));

    public ScriptTween Play() => With(static t => t.Play());
    public ScriptTween Pause() => With(static t => t.Pause());
    public ScriptTween Complete() => With(static t => t.Complete());
    public ScriptTween Rewind() => With(static t => t.Rewind());
    public ScriptTween Restart() => With(static t => t.Restart());
    public ScriptTween Kill(bool complete) => With(t => t.Kill(complete));
    public bool IsComplete() => current.IsComplete;
    public bool IsPlaying() => current.Playing;

    public ScriptTween OnStart(LuaFunction f) => With(t => t.OnStart = () => OnCallFunc(f));
    public ScriptTween OnPlay(LuaFunction f) => With(t => t.OnPlay = () => OnCallFunc(f));
    public ScriptTween OnUpdate(LuaFunction f) => With(t => t.OnUpdate = () => OnCallFunc(f));
    public ScriptTween OnStepComplete(LuaFunction f) => With(t => t.OnStep = () => OnCallFunc(f));
    public ScriptTween OnComplete(LuaFunction f) => With(t => t.OnComplete = () => OnCallFunc(f));
    public ScriptTween OnPause(LuaFunction f) => With(t => t.OnPause = () => OnCallFunc(f));
    public ScriptTween OnRewind(LuaFunction f) => With(t => t.OnRewind = () => OnCallFunc(f));
    public ScriptTween OnKill(LuaFunction f) => With(t => t.OnKill = () => OnCallFunc(f));

    /// <summary>Calls a script function with this handle, while its node exists.</summary>
    public void OnCallFunc(LuaFunction f)
    {
        if (currentGo)
            f.Send(this);
    }

    static ScriptTween Run<T>(Node go, Func<T> get, Action<T> set, T goal, float d) where T : struct => new(Tween.To(get, set, goal, d + Least, go), go);

    /// <summary>Hands on each piece of the way, so that several tweens of one value add up.</summary>
    static ScriptTween By(Node go, V3 way, float d, Action<V3, V3> step)
    {
        V3 done = default;
        return Run(go, static () => V3.Zero, now =>
        {
            step(done, now);
            done = now;
        }, way, d);
    }

    ScriptTween With(Action<Tween> change)
    {
        change(current);
        return this;
    }
}
