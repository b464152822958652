using System;
using System.Collections.Generic;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace LastCamp.VersionGenerator;

/// <summary>Marks an assembly with a digest of its sources: whoever builds the same has the same, wherever and from whatever commit. Comments don't count.</summary>
[Generator]
public sealed class SourceMark : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var others = context.AdditionalTextsProvider.Select(static (file, cancel) => file.GetText(cancel)).Collect();
        context.RegisterImplementationSourceOutput(context.CompilationProvider.Combine(others), static (output, sources) =>
        {
            IEnumerable<string> marks = sources.Left.SyntaxTrees.Select(tree => tree.GetText(output.CancellationToken)).Concat(sources.Right.OfType<SourceText>()).Select(Mark);
            // Each system lists files in another order.
            string all = Digest(string.Concat(marks.OrderBy(static mark => mark, StringComparer.Ordinal)));
            output.AddSource("SourceMark.g.cs", $"[assembly: System.Reflection.AssemblyMetadata(\"Sources\", \"{all}\")]\n");
        });
    }

    static string Mark(SourceText file)
    {
        var text = new StringBuilder();
        foreach (TextLine line in file.Lines)
        {
            string words = line.ToString().Trim();
            // The build writes its settings into attributes.
            if (words.Length > 0 && !words.StartsWith("//", StringComparison.Ordinal) && !words.StartsWith("[assembly:", StringComparison.Ordinal))
                text.Append(words).Append('\n');
        }
        return Digest(text.ToString());
    }

    static string Digest(string text)
    {
        using var sha = SHA256.Create();
        return BitConverter.ToString(sha.ComputeHash(Encoding.UTF8.GetBytes(text)), 0, 8).Replace("-", "");
    }
}
