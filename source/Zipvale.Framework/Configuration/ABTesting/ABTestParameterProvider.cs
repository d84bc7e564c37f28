namespace Zipvale.Framework;

/// <summary>Tells the configuration server about the player's part in tests.</summary>
public sealed class ABTestParameterProvider : IParameterProvider
{
    public string Key => "ab";

    public string Value => ABTest.ParameterUriContent(humanReadable: false, keysAlphabetical: false);
}
