namespace LastCamp.Engine;

/// <summary>What a packet is for. Who only listens tells from time to time where he can be reached.</summary>
public enum SpeechKind : byte
{
    Speech = 1,
    Here = 2,

    /// <summary>With the list of those who may hear him.</summary>
    HereForSome = 3,
}
