using System.Runtime.CompilerServices;

namespace Zipvale.Framework;

/// <summary>Standard codes by their names, whatever their case.</summary>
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

    /// <summary>The codes are numbered as they are listed, after none.</summary>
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
        // Of a type that the runtime has ready: a dictionary for each kind of code would be compiled at every start.
        public static readonly Dictionary<string, int> Numbers = NumbersOf(typeof(TCode));
    }
}
