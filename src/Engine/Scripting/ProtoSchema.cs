/*
 * Turns a compiled FileDescriptorSet into the lookup tables that ProtoEncoder and ProtoDecoder
 * follow. Load registers messages and enumerations, nested ones included, under their full names,
 * and then links fields to the types they name. Message and Enum find an entry by name and throw
 * when there is none.
 */
using Google.Protobuf.Reflection;
using FieldKind = Google.Protobuf.Reflection.FieldDescriptorProto.Types.Type;

namespace LastCamp.Engine;

/// <summary>The messages that scripts exchange with servers, as compiled descriptors describe them.</summary>
sealed class ProtoSchema
{
    /// <summary>
    /// Keys start with a dot, as in ".game.Login", the form in which descriptors name a field's
    /// type.
    /// </summary>
    readonly Dictionary<string, ProtoMessage> messages = [];
    readonly Dictionary<string, ProtoEnum> enums = [];

    /// <summary>Adds the messages of a compiled set of files.</summary>
    internal void Load(byte[] descriptors)
    {
        foreach (FileDescriptorProto file in FileDescriptorSet.Parser.ParseFrom(descriptors).File)
        {
            string package = file.Package == "" ? "" : "." + file.Package;
            foreach (EnumDescriptorProto e in file.EnumType)
                Add(package, e);
            foreach (DescriptorProto m in file.MessageType)
                Add(package, m, isProto3: file.Syntax == "proto3");
        }
        // Linked only after all files are in, since a field may name a type that is declared later
        // or in another file. Fields of plain kinds find neither and keep null.
        foreach (ProtoField field in messages.Values.SelectMany(static m => m.Fields))
        {
            field.Message = messages.GetValueOrDefault(field.TypeName);
            field.Enum = enums.GetValueOrDefault(field.TypeName);
        }
    }

    /// <summary>A message by its full name, such as "game.Login".</summary>
    internal ProtoMessage Message(string? name) =>
        messages.GetValueOrDefault("." + name?.TrimStart('.')) ?? throw new LuaArgumentException($"There is no message {name}");

    /// <summary>
    /// The leading dot is optional in the name; null finds nothing and throws as well.
    /// </summary>
    internal ProtoEnum Enum(string? name) =>
        enums.GetValueOrDefault("." + name?.TrimStart('.')) ?? throw new LuaArgumentException($"There is no enumeration {name}");

    void Add(string outer, EnumDescriptorProto e)
    {
        var made = new ProtoEnum();
        foreach (EnumValueDescriptorProto value in e.Value)
        {
            // Several names may share a number: the first one is used for reading, while Numbers
            // accepts each of them for writing.
            made.Names.TryAdd(value.Number, value.Name);
            made.Numbers[value.Name] = value.Number;
        }
        enums[$"{outer}.{e.Name}"] = made;
    }

    void Add(string outer, DescriptorProto message, bool isProto3)
    {
        string name = $"{outer}.{message.Name}";
        // Sorting by number puts a map entry's key, field 1, at Fields[0] and its value, field 2,
        // at Fields[1]; both the encoder and the decoder rely on those places.
        messages[name] = new ProtoMessage([.. message.Field.Select(f => new ProtoField(f, isProto3)).OrderBy(static f => f.Number)], message.Options?.MapEntry == true);
        foreach (EnumDescriptorProto e in message.EnumType)
            Add(name, e);
        // Maps depend on this too, as protobuf describes their entries as nested messages.
        foreach (DescriptorProto inner in message.NestedType)
            Add(name, inner, isProto3);
    }
}

sealed class ProtoEnum
{
    internal Dictionary<int, string> Names { get; } = [];
    internal Dictionary<string, int> Numbers { get; } = [];
}

/// <summary>A message, or the key and value of a map.</summary>
sealed class ProtoMessage(ProtoField[] fields, bool isMapEntry)
{
    /// <summary>
    /// Throws when two fields carry the same number.
    /// </summary>
    readonly Dictionary<int, ProtoField> byNumber = fields.ToDictionary(static f => f.Number);

    /// <summary>In the order in which they are written.</summary>
    internal ProtoField[] Fields { get; } = fields;

    internal bool IsMapEntry { get; } = isMapEntry;

    internal ProtoField? Find(int number) => byNumber.GetValueOrDefault(number);
}

sealed class ProtoField(FieldDescriptorProto field, bool isProto3)
{
    internal string Name { get; } = field.Name;
    internal int Number { get; } = field.Number;
    internal FieldKind Kind { get; } = field.Type;
    internal string TypeName { get; } = field.TypeName;
    internal bool IsRepeated { get; } = field.Label == FieldDescriptorProto.Types.Label.Repeated;

    /// <summary>Several numbers stand in one piece.</summary>
    internal bool IsPacked { get; } = (field.Options?.HasPacked == true ? field.Options.Packed : isProto3)
        && field.Type is not (FieldKind.String or FieldKind.Bytes or FieldKind.Message or FieldKind.Group);

    /// <summary>
    /// Null until Load links it; IsMap is false up to then.
    /// </summary>
    internal ProtoMessage? Message { get; set; }
    internal ProtoEnum? Enum { get; set; }

    /// <summary>
    /// A map is a repeated field of entry messages, so IsRepeated holds for it too and must not be
    /// taken to mean a plain list.
    /// </summary>
    internal bool IsMap => Message?.IsMapEntry == true;

    /// <summary>
    /// The form of a single item; a packed list is tagged as Piece instead.
    /// </summary>
    internal WireKind Wire => Kind switch
    {
        FieldKind.Double or FieldKind.Fixed64 or FieldKind.Sfixed64 => WireKind.Eight,
        FieldKind.Float or FieldKind.Fixed32 or FieldKind.Sfixed32 => WireKind.Four,
        FieldKind.String or FieldKind.Bytes or FieldKind.Message => WireKind.Piece,
        _ => WireKind.Varying,
    };
}

/// <summary>How a value lies in a message.</summary>
enum WireKind
{
    /// <summary>
    /// These values are protobuf's own and go into the low three bits of each tag, so they can't be
    /// renumbered.
    /// </summary>
    Varying = 0,
    Eight = 1,
    Piece = 2,
    Four = 5,
}
