namespace Zipvale.Framework;

/// <summary>Adds a parameter about the player to every request to the configuration server.</summary>
public interface IParameterProvider
{
    string Key { get; }

    /// <summary>
    /// The parameter's value, percent-encoded if necessary. If it is null, the parameter is left out.
    /// </summary>
    string? Value { get; }
}
