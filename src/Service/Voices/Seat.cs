namespace LastCamp.Service.Voices;

/// <summary>A player as the relay knows him: the key that he must show, and who may hear him.</summary>
sealed record Seat(ulong Id, ulong Key, ulong[] Hearers);
