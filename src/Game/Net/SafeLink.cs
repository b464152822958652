using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace LastCamp.Game.Net;

/// <summary>
/// The encryption of a player's link. Nobody vouches for a camp, so each may show whatever certificate it likes. But a player's proof names the
/// one that he has seen: whoever stands between him and his camp, or is another camp, can't log in with it.
/// </summary>
public static class SafeLink
{
    /// <summary>Agrees with a camp on how to go on. The inner stream is closed with the new one.</summary>
    /// <exception cref="System.Security.Authentication.AuthenticationException">Something else than a camp has answered.</exception>
    public static async Task<SslStream> Begin(Stream stream, CancellationToken patience)
    {
        var safe = new SslStream(stream);
        try
        {
            await safe.AuthenticateAsClientAsync(new SslClientAuthenticationOptions
            {
                TargetHost = "",
                RemoteCertificateValidationCallback = static (_, shown, _, _) => shown is not null,
                // A stranger's certificate could name addresses that this machine would ask for more.
                CertificateChainPolicy = new X509ChainPolicy { TrustMode = X509ChainTrustMode.CustomRootTrust, DisableCertificateDownloads = true },
            }, patience).ConfigureAwait(false);
            return safe;
        }
        catch
        {
            safe.Dispose();
            throw;
        }
    }

    /// <summary>What a proof calls a camp by.</summary>
    public static string Mark(X509Certificate shown) => shown.GetCertHashString(HashAlgorithmName.SHA256);
}
