using System.Buffers.Binary;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Net;

/// <summary>Names the rules and the content of this program. All peers of a battle compute it themselves, so they must have the same.</summary>
static class BattleVersion
{
    internal static uint Own()
    {
        var text = new StringBuilder(typeof(BattleVersion).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion);
        if (PatchManager.Instance is { } content)
        {
            foreach (AssetBundleFileInfo file in content.Files.OrderBy(static f => f.fileName, StringComparer.Ordinal))
                text.Append(file.signedFileName);
        }
        return BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));
    }
}
