/*
 * Checks that Device.SystemLocale follows the current UI culture and falls back to en-US.
 */
using System.Globalization;

namespace Zipvale.Engine.Tests;

public class DeviceTests
{
    [Theory]
    [InlineData("nl-NL", "nl-NL")]
    [InlineData("", "en-US")]
    public void TheLanguageIsThatOfTheDisplay(string display, string locale)
    {
        var before = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(display);
        try
        {
            Assert.Equal(locale, Device.SystemLocale());
        }
        finally
        {
            // Restored even when the assertion fails, or later code would run under this test's
            // culture.
            CultureInfo.CurrentUICulture = before;
        }
    }
}
