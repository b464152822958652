/*
 * Loads the desktop engine assembly by name and expects no changeable static state.
 */
using System.Reflection;
using LastCamp.Tests;

namespace LastCamp.Engine.Desktop.Tests;

public class StaticStateTests
{
    [Fact]
    public void Nothing_that_changes_is_static() => Assert.Empty(StaticState.In(Assembly.Load("Engine.Desktop")));
}
