namespace Zipvale.Framework;

/// <summary>Special country codes, and the group of countries with strict rules for personal data.</summary>
public static class CountryCodes
{
    public const string Unknown = "XX";

    /// <summary>
    /// In a list of countries, this entry matches all, even an unknown one. In a list of regions, it matches every
    /// region of the listed countries.
    /// </summary>
    public const string Wildcard = "*";

    /// <summary>Countries with the European rules for personal data, or with similar rules.</summary>
    public static readonly IReadOnlyList<string> GDPR =
    [
        .. "AT BE BG CY CZ DE DK EE ES FI FR GB GR HR HU IE IT LT LU LV MT NL PL PT RO SE SI SK".Split(' '),
        .. "GF GP ME MF MQ RE YT AX GI AI AW BL BM CW FK GL GS IO KY MS NC PF PM PN SH SX TC TF".Split(' '),
        .. "VG WF AD LI MC SM VA GG JE".Split(' '),
    ];
}
