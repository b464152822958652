using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Service.People;

/// <summary>A device proves itself by signing what the camp has just thought of; nothing that is worth stealing lies here.</summary>
static class DeviceProof
{
    const int LongestKey = 200;

    public static string NewNonce() => RandomNumberGenerator.GetHexString(32);

    /// <summary>The device's public key, or null when the signature is not its own.</summary>
    public static byte[]? Check(string key, string question, string signature)
    {
        if (question.Length == 0 || key.Length > LongestKey)
            return null;
        try
        {
            byte[] known = Convert.FromBase64String(key);
            using var device = ECDsa.Create();
            device.ImportSubjectPublicKeyInfo(known, out int read);
            return read == known.Length && device.KeySize == 256 && device.VerifyData(Encoding.ASCII.GetBytes(question), Convert.FromBase64String(signature), HashAlgorithmName.SHA256)
                ? known
                : null;
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            return null;
        }
    }
}
