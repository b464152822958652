/*
 * Holds the assemblies to having no changeable static state, as found by StaticState.In. The
 * second test runs the same finder over Samples, which shows that an empty result means something.
 */
using System.Collections.Frozen;
using System.Reflection;

namespace LastCamp.Game.Tests.Architecture;

public class StaticStateTests
{
    /// <summary>
    /// The first four members cannot change and must stay unreported; the last four can, and must
    /// be found.
    /// </summary>
    static class Samples
    {
        internal const int Constant = 1;
        internal static readonly V3 Vector = default;
        internal static readonly FrozenSet<int> Frozen = [];
        internal static readonly Func<int, int> Cached = static x => x;

        internal static readonly int[] Array = [1];
        internal static readonly List<int> List = [];
        internal static int Counter { get; set; }
        [ThreadStatic] internal static int PerThread;
    }

    [Theory]
    [InlineData("Engine")]
    [InlineData("Game")]
    public void Nothing_that_changes_is_static(string assembly) => Assert.Empty(StaticState.In(Assembly.Load(assembly)));

    /// <summary>
    /// A property is reported by its backing field, and ordinal order puts "&lt;" before the
    /// letters.
    /// </summary>
    [Fact]
    public void Static_state_is_found() =>
        Assert.Equal(["Samples.<Counter>k__BackingField", "Samples.Array", "Samples.List", "Samples.PerThread"],
            StaticState.In(typeof(Samples).Assembly).Where(f => f.StartsWith("Samples.")).Order(StringComparer.Ordinal));
}
