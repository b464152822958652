using System.Security.Cryptography;

namespace LastCamp.Game.App;

/// <summary>Proves who made a list of content files. The list names the digest of each file, so one signature proves them all.</summary>
public static class ContentSignature
{
    const DSASignatureFormat Format = DSASignatureFormat.Rfc3279DerSequence;

    /// <summary>The signature is ECDSA over the SHA-256 of the list, in DER. With a key that can't be read, none holds.</summary>
    internal static bool Holds(byte[] list, byte[] signature, string publicKey)
    {
        using var key = ECDsa.Create();
        try
        {
            key.ImportFromPem(publicKey);
            return key.VerifyData(list, signature, HashAlgorithmName.SHA256, Format);
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            return false;
        }
    }

    /// <summary>Signs a list with a private key, given as PEM.</summary>
    public static byte[] Sign(byte[] list, string privateKey)
    {
        using var key = ECDsa.Create();
        key.ImportFromPem(privateKey);
        return key.SignData(list, HashAlgorithmName.SHA256, Format);
    }
}
