namespace LastCamp.Service.Voices;

/// <summary>A player as the relay knows him: the secret that his speech is encrypted with, and who may hear him.</summary>
sealed record Seat(ulong Id, byte[] Secret, ulong[] Hearers);
