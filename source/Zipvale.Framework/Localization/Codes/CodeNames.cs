using System.Runtime.CompilerServices;

namespace Zipvale.Framework;

/// <summary>Finds standard codes by name. Names are case-insensitive.</summary>
internal static class CodeNames
{
    public static bool TryParse<TCode>(string? text, out TCode code)
        where TCode : struct, Enum
    {
        var isKnown = Codes<TCode>.Numbers.TryGetValue(text ?? "", out var number);
        code = Unsafe.BitCast<int, TCode>(number);
        return isKnown;
    }

    /// <summary>The code under a key of a record, or none.</summary>
    public static TCode Read<TCode>(Hashtable record, string key)
        where TCode : struct, Enum => TryParse<TCode>(record[key] as string, out var code) ? code : default;

    /// <summary>Maps the codes' names to their numbers, in the order of declaration, without "None".</summary>
    private static Dictionary<string, int> NumbersOf(Type codes)
    {
        var names = Enum.GetNames(codes);
        var numbers = new Dictionary<string, int>(names.Length, StringComparer.OrdinalIgnoreCase);
        for (var number = 1; number < names.Length; number++)
        {
            numbers.Add(names[number], number);
        }

        return numbers;
    }

    private static class Codes<TCode>
        where TCode : struct, Enum
    {
        // Not `Dictionary<string, TCode>`: that would be compiled for each kind of code at every start.
        public static readonly Dictionary<string, int> Numbers = NumbersOf(typeof(TCode));
    }
}
