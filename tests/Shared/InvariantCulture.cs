using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zipvale.Tests;

/// <summary>The program runs under the invariant culture, whatever the machine's: so do its tests.</summary>
internal static class InvariantCulture
{
    [ModuleInitializer]
    internal static void Use() =>
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
}
