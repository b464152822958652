using System.Collections.Generic;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;

namespace LastCamp.ScriptExportGenerator;

/// <summary>All methods of one name: the function tries them in turn, the most exact first.</summary>
sealed class MethodGroup(string name, string owner, IEnumerable<IMethodSymbol> methods, bool isValue)
{
    /// <summary>The function's body and the number of values it always takes, or -1; null when no method can be called from scripts.</summary>
    internal (string Body, int Count)? Write()
    {
        var calls = new List<(int Rank, int Count, string Text)>();
        bool isVarying = false;
        foreach (IMethodSymbol method in methods.Where(CanCall))
        {
            bool hasResults = method.Parameters.Any(static p => p.RefKind == RefKind.Out);
            isVarying |= hasResults;
            int inputs = method.Parameters.Count(static p => p.RefKind != RefKind.Out);
            int required = method.Parameters.Count(static p => p.RefKind != RefKind.Out && !p.IsOptional);
            // What the compiler fills in with the caller's place is not for scripts, nor what stands before it.
            int most = method.Parameters.Any(IsCallerPlace) ? required : inputs;
            for (int given = most; given >= required; given--)
                calls.Add(Call(method, given));
        }
        if (calls.Count == 0)
            return null;

        var body = new StringBuilder("do { ");
        foreach ((_, _, string text) in calls.OrderBy(static c => c.Rank))
            body.Append(text);
        body.Append($"}} while (c.TryLoose()); return c.NoMatch(\"{name}\");");
        return (body.ToString(), isVarying || calls.Any(c => c.Count != calls[0].Count) ? -1 : calls[0].Count);
    }

    static bool CanCall(IMethodSymbol method) =>
        !method.IsGenericMethod && !method.ReturnsByRef && !method.ReturnsByRefReadonly
        && (method.ReturnsVoid || TypeText.IsKnown(method.ReturnType))
        && method.Parameters.All(static p => p.RefKind != RefKind.Ref && TypeText.IsKnown(p.Type));

    static bool IsCallerPlace(IParameterSymbol parameter) => Has(parameter, "Caller");

    static bool Has(IParameterSymbol parameter, string attribute) =>
        parameter.GetAttributes().Any(a => a.AttributeClass?.Name.StartsWith(attribute, System.StringComparison.Ordinal) == true);

    (int Rank, int Count, string Text) Call(IMethodSymbol method, int given)
    {
        bool isMember = !method.IsStatic && method.MethodKind != MethodKind.Constructor;
        int at = isMember ? 1 : 0, rank = 0, results = 0;
        var tests = new StringBuilder();
        var arguments = new List<string>();
        var outputs = new StringBuilder();
        if (isMember)
            tests.Append($" && c.Is<{owner}>(1)");
        foreach (IParameterSymbol p in method.Parameters)
        {
            if (p.RefKind == RefKind.Out)
            {
                arguments.Add($"out var o{++results}");
                outputs.Append($" c.Return(o{results});");
                continue;
            }
            if (given-- <= 0)
                break;
            at++;
            tests.Append(" && " + TypeText.Test(p.Type, at));
            rank += TypeText.Rank(p.Type);
            arguments.Add(TypeText.Read(p.Type, at));
        }

        if (method.Parameters.FirstOrDefault(static p => Has(p, "CallerFilePath")) is { } file)
            arguments.Add($"{file.Name}: c.Script");

        string target = method.MethodKind == MethodKind.Constructor ? $"new {owner}"
            : !isMember ? $"{TypeText.Full(method.ContainingType)}.@{method.Name}"
            : isValue ? $"c.SelfValue<{owner}>().@{method.Name}" : $"c.Self<{owner}>().@{method.Name}";
        string call = $"{target}({string.Join(", ", arguments)})";
        string run = method.ReturnsVoid && method.MethodKind != MethodKind.Constructor
            ? $"{call};{outputs} return {results};"
            : $"c.Return({call});{outputs} return {results + 1};";
        return (rank, at, $"if (c.Count == {at}{tests}) {{ {run} }} ");
    }
}
