namespace Zipvale.Framework;

/// <summary>The device functions that localization uses.</summary>
public interface IInterop
{
    Locale? CurrentLocale { get; }

    string? FormatCurrency(Locale locale, decimal value);
}
