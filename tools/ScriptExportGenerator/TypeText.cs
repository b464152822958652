using System.Linq;
using Microsoft.CodeAnalysis;

namespace LastCamp.ScriptExportGenerator;

/// <summary>How a value of a type is tested and read on its way from a script.</summary>
static class TypeText
{
    internal static string Full(ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    /// <summary>Types that scripts can neither hold nor give.</summary>
    internal static bool IsKnown(ITypeSymbol type) =>
        type.TypeKind is not (TypeKind.Pointer or TypeKind.FunctionPointer or TypeKind.TypeParameter or TypeKind.Dynamic or TypeKind.Error)
        && !type.IsRefLikeType && Full(type) != "global::System.Type" && type.ContainingNamespace?.ToDisplayString() != "System.Reflection"
        && (type is not IArrayTypeSymbol array || (array.Rank == 1 && IsKnown(array.ElementType)))
        && (type is not INamedTypeSymbol { IsGenericType: true } generic || generic.TypeArguments.All(IsKnown))
        && (type.TypeKind != TypeKind.Delegate || Invoke(type).Parameters.All(static p => p.RefKind == RefKind.None && IsKnown(p.Type)))
        && type.OriginalDefinition.SpecialType != SpecialType.System_Nullable_T;

    internal static string Test(ITypeSymbol type, int at) => Items(type) is { } item ? $"c.IsItems<{Full(item)}>({at})" : $"c.Is<{Full(type)}>({at})";

    internal static string Read(ITypeSymbol type, int at) =>
        type is IArrayTypeSymbol { ElementType.SpecialType: not SpecialType.System_Byte } array ? $"c.Array<{Full(array.ElementType)}>({at})"
        : Items(type) is { } item ? $"c.Items<{Full(item)}>({at})"
        : type.TypeKind == TypeKind.Delegate ? $"c.Callback<{Full(type)}>({at}, {Listener(type)})"
        : $"c.Get<{Full(type)}>({at})";

    /// <summary>Exact types come before those that take much.</summary>
    internal static int Rank(ITypeSymbol type) => type.SpecialType switch
    {
        SpecialType.System_Object => 9,
        SpecialType.System_Single or SpecialType.System_Double => 3,
        SpecialType.System_Int32 => 0,
        _ when type.TypeKind == TypeKind.Enum => 2,
        _ => 1,
    };

    /// <summary>What a parameter holds that a script's table can fill.</summary>
    static ITypeSymbol? Items(ITypeSymbol type) => type switch
    {
        IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Byte } => null,
        IArrayTypeSymbol array => array.ElementType,
        INamedTypeSymbol { IsGenericType: true, Name: "List" or "IReadOnlyList" or "IEnumerable" } list => list.TypeArguments[0],
        _ => null,
    };

    static string Listener(ITypeSymbol type)
    {
        IMethodSymbol invoke = Invoke(type);
        string names = string.Join(", ", invoke.Parameters.Select(static (_, i) => "a" + i));
        return invoke.ReturnsVoid
            ? $"static f => ({names}) => f.Send({names})"
            : $"static f => ({names}) => f.Ask<{Full(invoke.ReturnType)}>({string.Join(", ", invoke.Parameters.Select(static (_, i) => $"LuaValue.Of(a{i})"))})";
    }

    static IMethodSymbol Invoke(ITypeSymbol type) => ((INamedTypeSymbol)type).DelegateInvokeMethod!;
}
