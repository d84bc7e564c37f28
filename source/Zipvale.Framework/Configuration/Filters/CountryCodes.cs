namespace Zipvale.Framework;

/// <summary>Country codes with a meaning of their own.</summary>
public static class CountryCodes
{
    public const string Unknown = "XX";

    /// <summary>In a list of countries: all of them, the unknown too.</summary>
    public const string Wildcard = "*";

    /// <summary>Countries with the European rules for personal data, or similar ones.</summary>
    public static readonly IReadOnlyList<string> GDPR =
    [
        .. "AT BE BG CY CZ DE DK EE ES FI FR GB GR HR HU IE IT LT LU LV MT NL PL PT RO SE SI SK".Split(' '),
        .. "GF GP ME MF MQ RE YT AX GI AI AW BL BM CW FK GL GS IO KY MS NC PF PM PN SH SX TC TF".Split(' '),
        .. "VG WF AD LI MC SM VA GG JE".Split(' '),
    ];
}
