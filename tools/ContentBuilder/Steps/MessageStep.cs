using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace LastCamp.ContentBuilder;

/// <summary>Describes the messages of a camp to the scripts, out of the same compiled files that the program uses.</summary>
sealed class MessageStep : ContentStep
{
    internal override IEnumerable<string> Units(SourceTree tree) => ["messages"];

    internal override void Build(string unit, Workbench bench) => bench.Add(Target.Scripts, "gamelua/pb/messages.pb", Describe().ToByteArray());

    static FileDescriptorSet Describe()
    {
        var all = new FileDescriptorSet();
        var known = new HashSet<string>();
        foreach (Type holder in typeof(Md.Login).Assembly.GetTypes().Where(static t => t.Namespace is "Md" or "TcpSocket.Proto" && t.Name.EndsWith("Reflection", StringComparison.Ordinal)).OrderBy(static t => t.Name, StringComparer.Ordinal))
            Add((FileDescriptor)holder.GetProperty("Descriptor")!.GetValue(null)!);
        return all;

        // A file stands behind those that it needs.
        void Add(FileDescriptor file)
        {
            if (!known.Add(file.Name))
                return;
            foreach (FileDescriptor needed in file.Dependencies)
                Add(needed);
            all.File.Add(file.ToProto());
        }
    }
}
