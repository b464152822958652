using System.Reflection;
using System.Runtime.CompilerServices;

namespace LastCamp.Engine.Desktop;

/// <summary>Compiles code before its first use. Otherwise the first shot, the first death and each new skill hold up a frame.</summary>
public static class Precompiler
{
    const BindingFlags Own = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Works beside the game, while its menus are up.</summary>
    public static void Start(params Assembly[] assemblies) =>
        new Thread(() => Run(assemblies)) { Name = "Precompiler", IsBackground = true, Priority = ThreadPriority.Lowest }.Start();

    public static void Run(params Assembly[] assemblies)
    {
        foreach (Type type in assemblies.SelectMany(static a => a.GetTypes()))
        {
            foreach (MethodBase method in type.GetMembers(Own).OfType<MethodBase>())
            {
                if (!method.ContainsGenericParameters && method.GetMethodBody() is not null)
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
