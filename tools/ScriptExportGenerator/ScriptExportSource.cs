using System;
using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace LastCamp.ScriptExportGenerator;

/// <summary>
/// Writes the functions through which scripts use classes of the game: for those marked with the attribute and those named
/// in "script-exports.txt". Nothing else can be reached from scripts.
/// </summary>
[Generator]
public sealed class ScriptExportSource : IIncrementalGenerator
{
    const string Marker = "LastCamp.Game.Script.AutoRegistLuaAttribute";
    const string List = "script-exports.txt";

#pragma warning disable RS2008 // Nobody outside this solution sees the rules.
    static readonly DiagnosticDescriptor BadName = new(
        "LC0002", "Script exports", "{0}", "Scripts", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var marked = context.SyntaxProvider
            .ForAttributeWithMetadataName(Marker, static (_, _) => true, static (found, _) => MetadataName((INamedTypeSymbol)found.TargetSymbol))
            .Collect();
        var listed = context.AdditionalTextsProvider
            .Where(static file => file.Path.EndsWith(List, StringComparison.Ordinal))
            .SelectMany(static (file, cancel) => Names(file.GetText(cancel)))
            .Collect();
        context.RegisterSourceOutput(context.CompilationProvider.Combine(marked.Combine(listed)),
            static (output, found) => Write(output, found.Left, found.Right.Left, found.Right.Right));
    }

    static void Write(SourceProductionContext output, Compilation program, ImmutableArray<string> marked, ImmutableArray<(string Name, int Line)> listed)
    {
        var types = new Dictionary<string, INamedTypeSymbol>();
        var hidden = new HashSet<string>();
        foreach ((string entry, int line) in marked.Select(static name => (name, 0)).Concat(listed.SelectMany(entry => Spread(program, entry))))
        {
            // Behind a minus stand members that scripts must not reach.
            string[] parts = entry.Split('-');
            string name = parts[0].Trim();
            if (parts.Length > 1)
                hidden.UnionWith(parts[1].Split([' '], StringSplitOptions.RemoveEmptyEntries).Select(member => $"{name}.{member}"));
            if (program.GetTypeByMetadataName(name) is not { } type)
                Complain(output, $"{List}({line}): there is no class {name}");
            else if (type.ToDisplayString() == "System.Type" || type.IsGenericType)
                Complain(output, $"{List}({line}): scripts can't use {name}");
            else if (types.TryGetValue(ScriptName(type), out INamedTypeSymbol? other) && !SymbolEqualityComparer.Default.Equals(other, type))
                Complain(output, $"Scripts would know two classes as {ScriptName(type)}: {other.ToDisplayString()} and {name}");
            else
                types[ScriptName(type)] = type;
        }
        string space = "LastCamp." + program.AssemblyName;
        output.AddSource("ScriptExports.g.cs", SourceText.From(new BindingWriter(types, hidden).Write(space), Encoding.UTF8));
    }

    /// <summary>A star stands for the public classes of a namespace, or of the class before a plus.</summary>
    static IEnumerable<(string Name, int Line)> Spread(Compilation program, (string Name, int Line) entry)
    {
        if (!entry.Name.EndsWith("*", StringComparison.Ordinal))
            return [entry];
        string outer = entry.Name.Substring(0, entry.Name.Length - 2);
        INamespaceOrTypeSymbol? home = entry.Name.EndsWith("+*", StringComparison.Ordinal) ? program.GetTypeByMetadataName(outer)
            : outer.Split('.').Aggregate((INamespaceSymbol?)program.GlobalNamespace, static (space, part) => space?.GetNamespaceMembers().FirstOrDefault(inner => inner.Name == part));
        string[] names = [.. home?.GetTypeMembers().Where(static t => t.DeclaredAccessibility == Accessibility.Public).Select(MetadataName) ?? []];
        return names.Length == 0 ? [entry] : names.Select(name => (name, entry.Line));
    }

    static void Complain(SourceProductionContext output, string text) => output.ReportDiagnostic(Diagnostic.Create(BadName, Location.None, text));

    static IEnumerable<(string Name, int Line)> Names(SourceText? text)
    {
        int number = 0;
        foreach (TextLine line in text?.Lines ?? (IEnumerable<TextLine>)[])
        {
            number++;
            string name = line.ToString().Split('#')[0].Trim();
            if (name.Length > 0)
                yield return (name, number);
        }
    }

    static string MetadataName(INamedTypeSymbol type) => type.ContainingType is { } outer
        ? $"{MetadataName(outer)}+{type.MetadataName}"
        : $"{type.ContainingNamespace.ToDisplayString()}.{type.MetadataName}";

    /// <summary>Scripts know a class by its own name, and a nested one behind that of the outer class.</summary>
    static string ScriptName(INamedTypeSymbol type) => type.ContainingType is { } outer ? $"{ScriptName(outer)}.{type.Name}" : type.Name;
}
