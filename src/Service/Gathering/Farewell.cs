namespace LastCamp.Service.Gathering;

/// <summary>Why a player is sent away, as his game tells him.</summary>
enum Farewell
{
    ElsewhereNow = 1,
    Dismissed = 2,
    Closing = 3,
    OtherVersion = 4,
}
