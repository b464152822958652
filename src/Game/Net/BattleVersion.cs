using System.Buffers.Binary;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Net;

/// <summary>Names the rules and the content of this program. All peers of a battle compute it themselves, so they must have the same.</summary>
public static class BattleVersion
{
    public static uint Own()
    {
        string? rules = typeof(BattleVersion).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        return BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes($"{rules}|{PatchManager.Instance?.Digest}")));
    }
}
