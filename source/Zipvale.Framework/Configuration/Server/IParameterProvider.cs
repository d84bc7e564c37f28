namespace Zipvale.Framework;

/// <summary>Adds a parameter about the player to every request to the configuration server.</summary>
public interface IParameterProvider
{
    string Key { get; }

    /// <summary>Percent-encoded where it has to be; null leaves the parameter out.</summary>
    string? Value { get; }
}
