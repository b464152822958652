namespace LastCamp.Game.Bots;

/// <summary>
/// A setting that several tasks of a tree may share: a number, or a truth value as 0 and 1. It is either a variable of the tree or,
/// without one, the task's own.
/// </summary>
public readonly struct Shared
{
    readonly float own;
    readonly int place; // of the variable, counted from 1

    public Shared(float own) => this.own = own;
    Shared(int place) => this.place = place;

    internal static Shared Variable(int index) => new(index + 1);

    internal float In(float[] variables) => place == 0 ? own : variables[place - 1];

    /// <summary>The setting with a new value, which a variable keeps for everybody.</summary>
    internal Shared With(float value, float[] variables)
    {
        if (place == 0)
            return new Shared(value);
        variables[place - 1] = value;
        return this;
    }
}
