using System.Collections;
using Google.Protobuf.Reflection;
using LastCamp.Game.Net;

namespace LastCamp.Service.Tests;

/// <summary>Whatever can be said to a camp after the login, filled by chance with these words and numbers.</summary>
sealed class Babble(int seed, string[] words, int[] numbers)
{
    static readonly GAME_CMD[] Kinds = [.. Enum.GetValues<GAME_CMD>().Where(static cmd => cmd is not (GAME_CMD.InvalidCmd or GAME_CMD.GateCmdHello or GAME_CMD.GateCmdLogin))];

    static readonly Dictionary<string, MessageDescriptor> Messages = new[]
    {
        LoginReflection.Descriptor, MatchReflection.Descriptor, BattleReflection.Descriptor, CharacterReflection.Descriptor, WeaponReflection.Descriptor, TeamReflection.Descriptor,
        FriendReflection.Descriptor, UserReflection.Descriptor, ChatReflection.Descriptor, WarehouseReflection.Descriptor, BuffReflection.Descriptor,
    }.SelectMany(static file => file.MessageTypes).ToDictionary(static type => $"GateCmd{type.Name}", StringComparer.OrdinalIgnoreCase);

    readonly Random chance = new(seed);

    public byte[] Next()
    {
        GAME_CMD kind = Of(Kinds);
        var packet = new CmdPacket { Head = new PkgHead { Cmd = (uint)kind } };
        if (Messages.TryGetValue($"{kind}", out MessageDescriptor? type))
            packet.Body = Fill(type).ToByteString();
        return NetPackage.Pack(packet);
    }

    T Of<T>(T[] all) => all[chance.Next(all.Length)];

    IMessage Fill(MessageDescriptor type)
    {
        IMessage message = type.Parser.ParseFrom(ByteString.Empty);
        foreach (FieldDescriptor field in type.Fields.InDeclarationOrder())
        {
            if (field.IsMap || Value(field) is not { } value)
                continue;
            if (!field.IsRepeated)
                field.Accessor.SetValue(message, value);
            for (int n = field.IsRepeated ? chance.Next(6) : 0; n > 0; n--)
                ((IList)field.Accessor.GetValue(message)).Add(Value(field));
        }
        return message;
    }

    object? Value(FieldDescriptor field) => field.FieldType switch
    {
        FieldType.String => Of(words),
        FieldType.Int32 => Of(numbers),
        FieldType.Bool => chance.Next(2) == 0,
        FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, chance.Next(-1, 6)),
        // Only the camp itself says anything else.
        _ => null,
    };
}
