using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zipvale.Tests;

/// <summary>Runs the tests under the invariant culture, as the program does.</summary>
internal static class InvariantCulture
{
    [ModuleInitializer]
    internal static void Use() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
}
