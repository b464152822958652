using System.Buffers.Binary;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace LastCamp.Game.Net;

/// <summary>Names the rules and the content of this program. All peers of a battle compute it themselves, so they must have the same; a camp lets nobody else in.</summary>
[AutoRegistLua]
public static class BattleVersion
{
    /// <summary>What this program was built from, whatever content it plays.</summary>
    public static string Program { get; } = string.Concat(new[] { typeof(BattleVersion), typeof(Peer), typeof(BattleCmdMsg) }.Select(static part =>
        part.Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(static mark => mark.Key == "Sources").Value));

    /// <summary>This program with the content that it plays now.</summary>
    public static string Name => With(PatchManager.Instance?.Digest);

    /// <summary>This program with a content of that digest.</summary>
    public static string With(string? content) => $"{Program}-{content}";

    /// <summary>A version as people read it to each other.</summary>
    public static string Number(string name) => $"{Mark(name) % 1_000_000:000-000}";

    /// <summary>What the ends of a link to a battle compare.</summary>
    public static uint Own() => Mark(Name);

    static uint Mark(string name) => BinaryPrimitives.ReadUInt32LittleEndian(SHA256.HashData(Encoding.UTF8.GetBytes(name)));
}
