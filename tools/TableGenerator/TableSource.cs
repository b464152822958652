using Microsoft.CodeAnalysis;

namespace LastCamp.TableGenerator;

/// <summary>Writes the row classes of all data tables out of the schema file.</summary>
[Generator]
public sealed class TableSource : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
    }
}
