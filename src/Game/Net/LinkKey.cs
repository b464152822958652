using System.Security.Cryptography;

namespace LastCamp.Game.Net;

/// <summary>How the two ends of a link agree on its key: each shows the other one half, and whoever only listens learns nothing from both.</summary>
sealed class LinkKey : IDisposable
{
    internal const int HalfSize = 2 * Coordinate;

    const int Coordinate = 32;

    readonly ECDiffieHellman secret = ECDiffieHellman.Create(ECCurve.NamedCurves.nistP256);
    readonly bool isHost;

    internal LinkKey(bool isHost)
    {
        this.isHost = isHost;
        ECPoint point = secret.ExportParameters(includePrivateParameters: false).Q;
        Half = [.. point.X!, .. point.Y!];
    }

    /// <summary>What this end shows.</summary>
    internal byte[] Half { get; }

    /// <summary>Encrypts what goes over the link, as soon as both have agreed.</summary>
    internal Seal? Seal { get; private set; }

    internal string Mark { get; private set; } = "";

    /// <summary>Takes the other end's half; false when it is none.</summary>
    internal bool Agree(ReadOnlySpan<byte> other)
    {
        if (other.Length != HalfSize)
            return false;
        byte[] halves = isHost ? [.. other, .. Half] : [.. Half, .. other];
        try
        {
            using ECDiffieHellman theirs = ECDiffieHellman.Create(new ECParameters
            {
                Curve = ECCurve.NamedCurves.nistP256,
                Q = new ECPoint { X = other[..Coordinate].ToArray(), Y = other[Coordinate..].ToArray() },
            });
            Seal = new Seal(secret.DeriveKeyFromHash(theirs.PublicKey, HashAlgorithmName.SHA256, null, halves), isHost);
        }
        catch (CryptographicException)
        {
            return false;
        }
        Mark = Convert.ToHexString(SHA256.HashData(halves));
        return true;
    }

    public void Dispose() => secret.Dispose();
}
