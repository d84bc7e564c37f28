namespace Zipvale.Framework;

/// <summary>What localization asks of the device.</summary>
public interface IInterop
{
    Locale? CurrentLocale { get; }

    string? FormatCurrency(Locale locale, decimal value);
}
