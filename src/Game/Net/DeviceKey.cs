using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Net;

/// <summary>What this device proves itself with, so that nobody else can use its player's name. The secret half stays here, out of reach for scripts.</summary>
[AutoRegistLua]
public static class DeviceKey
{
    /// <summary>The half that everybody may know.</summary>
    public static string Public => Convert.ToBase64String(Own.ExportSubjectPublicKeyInfo());

    /// <summary>A short name for this device, which tells nobody who plays on it.</summary>
    public static string Id => Convert.ToHexStringLower(SHA256.HashData(Own.ExportSubjectPublicKeyInfo()).AsSpan(0, 16));

    /// <summary>Scripts prove themselves by <see cref="TcpSocketClient.Prove"/>, which says to whom.</summary>
    internal static string Sign(string text) => Convert.ToBase64String(Own.SignData(Encoding.ASCII.GetBytes(text), HashAlgorithmName.SHA256));

    static ECDsa Own => Peer.Current.Get<StoredKey>().Key;

    sealed class StoredKey : IDisposable
    {
        readonly string path = Path.Combine(Paths.Writable, "device.key");

        public StoredKey()
        {
            if (!TryRead())
                Write();
        }

        internal ECDsa Key { get; } = ECDsa.Create(ECCurve.NamedCurves.nistP256);

        public void Dispose() => Key.Dispose();

        bool TryRead()
        {
            try
            {
                Key.ImportFromPem(File.ReadAllText(path));
                return true;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or CryptographicException)
            {
                return false;
            }
        }

        void Write()
        {
            try
            {
                using var file = new StreamWriter(FileEx.CreatePrivate(path));
                file.Write(Key.ExportPkcs8PrivateKeyPem());
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                DebugLog.LogWarning("The device's key can't be kept, so your name in a camp is lost when the game ends:", e.Message);
            }
        }
    }
}
