namespace LastCamp.Game.Controls;

/// <summary>
/// Turns one source of input into a character's commands: keys, fingers, or a bot's mind. It never moves the character itself.
/// </summary>
public class Controller : PoolObj
{
    protected Character? _character;

    public Character? character => _character;

    public virtual void init(Character character) => _character = character;

    /// <summary>Once a picture, before its logic frames.</summary>
    public virtual void Update() { }

    public override void onGet() => OnGet_Fun();

    public override void onRecycle()
    {
        OnRecycle_Fun();
        _character = null;
    }

    public override void onRelease()
    {
        OnRelease_Fun();
        _character = null;
    }

    /// <summary>Starts listening.</summary>
    protected virtual void OnGet_Fun() { }

    /// <summary>Stops listening.</summary>
    protected virtual void OnRecycle_Fun() { }

    protected virtual void OnRelease_Fun() { }
}
