using System.Security.Cryptography;
using System.Text;

namespace LastCamp.ContentBuilder;

/// <summary>Hashes as content files carry them.</summary>
static class Hashes
{
    internal static string Of(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));
    internal static string Of(string text) => Of(Encoding.UTF8.GetBytes(text));

    /// <summary>The digits that stand in file names and in the list of files.</summary>
    internal static string Short(string hash) => hash.Substring(8, 16);
}
