using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Net;

/// <summary>
/// Who this player is to battle servers that anybody may join. A secret in his folder gives each of them another id and key, so that no server
/// can play in his name on the next, and a program that was killed finds its character again.
/// </summary>
public static class BattlePass
{
    const string FileName = "battle.pass";
    const int SecretBytes = 32, IdLength = 16;

    /// <summary>Takes the player's id and key for a server into the settings.</summary>
    public static void Show(string server)
    {
        GameSettings settings = GameSettings.Instance;
        byte[] secret = Secret();
        settings.connectId = settings.UID = Derive(secret, "id " + server)[..IdLength];
        (settings.battleKey, settings.sharesBattleKey) = (Derive(secret, "key " + server), false);
    }

    /// <summary>Proves a key that both ends know, for this link alone: nobody between them can use it on his own.</summary>
    public static string Prove(string key, Link? link) => Derive(Encoding.UTF8.GetBytes(key), "link " + link?.Mark);

    static string Derive(byte[] secret, string purpose) => Convert.ToHexString(HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes(purpose)));

    static byte[] Secret()
    {
        byte[] secret = RandomNumberGenerator.GetBytes(SecretBytes);
        // Whoever stores nothing is somebody new each time.
        if (Paths.Writable.Length == 0)
            return secret;
        string file = Path.Combine(Paths.Writable, FileName);
        try
        {
            if (File.Exists(file) && File.ReadAllBytes(file) is { Length: SecretBytes } known)
                return known;
            Directory.CreateDirectory(Paths.Writable);
            using FileStream own = FileEx.CreatePrivate(file);
            own.Write(secret);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            DebugLog.LogWarning("The pass for battle servers can't be kept:", e.Message);
        }
        return secret;
    }
}
