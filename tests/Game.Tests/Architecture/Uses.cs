/*
 * Lists the types that a field or method refers to. A field gives its own type; a method gives its
 * parameter types and then what Body finds by stepping through its IL, one instruction at a time.
 * The walk relies on knowing the length of each operand, and the same type can come up more than
 * once.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace LastCamp.Game.Tests.Architecture;

/// <summary>Which classes compiled code works with.</summary>
static class Uses
{
    public const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Keyed by the unsigned value, since two-byte codes are negative as a short: ceq is 0xFE01,
    /// which must be found as 65025 and not as -511.
    /// </summary>
    static readonly Dictionary<int, OpCode> Codes = typeof(OpCodes).GetFields().Select(f => (OpCode)f.GetValue(null)!).ToDictionary(op => (int)(ushort)op.Value);

    public static IEnumerable<Type> Of(MemberInfo member) => member switch
    {
        FieldInfo field => [field.FieldType],
        MethodBase method => [.. method.GetParameters().Select(p => p.ParameterType), .. Body(method)],
        _ => [],
    };

    static IEnumerable<Type> Body(MethodBase method)
    {
        // Abstract methods have no body and give nothing.
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        // Tokens inside generic code may name type parameters, which ResolveMember can only
        // resolve with these arguments.
        Type[]? ofType = method.DeclaringType!.IsGenericType ? method.DeclaringType.GetGenericArguments() : null;
        Type[]? ofMethod = method.IsGenericMethod ? method.GetGenericArguments() : null;
        for (int at = 0; at < code.Length;)
        {
            // 0xFE announces a two-byte code, so the index moves on to the second byte here and
            // past it on the next line.
            OpCode op = Codes[code[at] == 0xFE ? 0xFE00 | code[++at] : code[at]];
            at++;
            if (op.OperandType is OperandType.InlineMethod or OperandType.InlineField or OperandType.InlineType or OperandType.InlineTok)
            {
                MemberInfo used = method.Module.ResolveMember(BitConverter.ToInt32(code, at), ofType, ofMethod)!;
                yield return used as Type ?? used.DeclaringType!;
                foreach (Type given in used is MethodInfo { IsGenericMethod: true } generic ? generic.GetGenericArguments() : [])
                    yield return given;
            }
            // A wrong size would make the walk read operand bytes as codes. A switch holds a count
            // and then that many four-byte targets: three targets take 4 + 4 * 3 = 16 bytes.
            at += op.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
