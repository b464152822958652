using System.Security.Cryptography;

namespace LastCamp.Game.App;

/// <summary>Proves who made a script archive. The file list can't: it comes from the same server as the archive.</summary>
static class ScriptSignature
{
    /// <summary>The signature is ECDSA over the archive's SHA-256, in DER. With a key that can't be read, none holds.</summary>
    internal static bool Holds(byte[] archive, byte[] signature, string publicKey)
    {
        using var key = ECDsa.Create();
        try
        {
            key.ImportFromPem(publicKey);
            return key.VerifyData(archive, signature, HashAlgorithmName.SHA256, DSASignatureFormat.Rfc3279DerSequence);
        }
        catch (Exception e) when (e is ArgumentException or CryptographicException)
        {
            return false;
        }
    }
}
