namespace LastCamp.Engine;

public enum LuaKind
{
    Nil,
    Bool,
    Integer,
    Number,
    Text,
    Table,
    Function,

    /// <summary>An object of the game, a vector, a rotation or a colour.</summary>
    Object,
}
