using Xunit;

namespace LastCamp.Tests;

/// <summary>A test that needs what only Linux has, such as a virtual screen or a disk that is always full.</summary>
public sealed class LinuxFactAttribute : FactAttribute
{
    public LinuxFactAttribute() => Skip = OperatingSystem.IsLinux() ? null : "Only Linux has what this test needs.";
}
