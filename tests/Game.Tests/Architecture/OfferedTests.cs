using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace LastCamp.Game.Tests.Architecture;

public partial class OfferedTests
{
    static readonly string Root = Path.GetFullPath(Path.Combine((string)AppContext.GetData("LastCamp.Content")!, "../../.."));

    /// <summary>Whatever else nothing works with is dead.</summary>
    [Fact]
    public void What_is_there_for_scripts_and_mods_alone_is_listed()
    {
        Type[] all = [.. Assembly.Load("Game").GetTypes().Where(static type => type.Name != "ScriptExports")];
        HashSet<Type> used = [.. from type in all from other in WorksWith(type).SelectMany(Parts).Select(Outermost) where other != Outermost(type) select other];
        // Constants leave no trace in compiled code, and content has only names.
        HashSet<string> named = [.. Texts().SelectMany(static text => Word().Matches(text).Select(static word => word.Value).Distinct()).CountBy(static word => word)
            .Where(static word => word.Value > 1).Select(static word => word.Key)];
        string[] offered = [.. from type in all
                               where !type.IsNested && !type.IsDefined(typeof(CompilerGeneratedAttribute)) && type.Namespace?.Contains("DevTools") == false
                               where !used.Contains(type) && !named.Contains(NameOf(type))
                               select NameOf(type)];
        string[] listed = [.. File.ReadLines(Path.Combine(Root, "src/Game/Script/offered.txt")).Where(static line => line is not ['#', ..])];
        Assert.True(listed.ToHashSet().SetEquals(offered), $"Nothing works with {string.Join(' ', offered.Except(listed).Order())}; used or gone: {string.Join(' ', listed.Except(offered))}");
    }

    static IEnumerable<string> Texts() =>
        from folder in (string[])["content", "src", "tools"]
        from file in Directory.EnumerateFiles(Path.Combine(Root, folder), "*", SearchOption.AllDirectories)
        where !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}")
        where folder == "content" ? Path.GetExtension(file) != ".jpg" : Path.GetExtension(file) == ".cs"
        select File.ReadAllText(file);

    static IEnumerable<Type> WorksWith(Type type) =>
        [type.BaseType ?? typeof(object), .. type.GetInterfaces(), .. type.GetCustomAttributesData().Select(static mark => mark.AttributeType), .. type.GetMembers(Uses.Own).SelectMany(Uses.Of)];

    static IEnumerable<Type> Parts(Type type) => type.HasElementType ? Parts(type.GetElementType()!) : [type, .. type.GetGenericArguments().SelectMany(Parts)];

    static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type.IsGenericType ? type.GetGenericTypeDefinition() : type;

    static string NameOf(Type type) => type.Name.Split('`')[0];

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();
}
