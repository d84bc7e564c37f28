namespace Zipvale.Framework;

/// <summary>Adds the player's data and test group to requests to the configuration server.</summary>
public sealed class ABTestParameterProvider : IParameterProvider
{
    public string Key => "ab";

    public string Value => ABTest.ParameterUriContent(humanReadable: false, keysAlphabetical: false);
}
