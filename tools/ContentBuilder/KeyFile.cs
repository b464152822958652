using System.Security.Cryptography;

namespace LastCamp.ContentBuilder;

/// <summary>Makes the keys that content is signed with.</summary>
static class KeyFile
{
    /// <summary>Writes a new private key, and prints the setting by which games know content that is signed with it.</summary>
    internal static int Make(string file, TextWriter output, TextWriter errors)
    {
        if (File.Exists(file))
        {
            errors.WriteLine($"{file} exists. Content that is signed with it could never be replaced if it were lost, so it stays.");
            return 1;
        }
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        using (var to = new StreamWriter(FileEx.CreatePrivate(file, FileMode.CreateNew)))
            to.WriteLine(key.ExportPkcs8PrivateKeyPem());
        output.WriteLine($"\"contentKey\": \"{key.ExportSubjectPublicKeyInfoPem().ReplaceLineEndings("\\n")}\"");
        return 0;
    }
}
