namespace LastCamp.Game.Platform;

/// <summary>Sets of banks, each loaded for a part of the program's life.</summary>
[AutoRegistLua]
public enum BankType
{
    Global,
    Lobby,
    Battle,
}
