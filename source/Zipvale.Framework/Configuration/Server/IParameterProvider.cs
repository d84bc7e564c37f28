namespace Zipvale.Framework;

/// <summary>Tells the configuration server something about the player, with every question.</summary>
public interface IParameterProvider
{
    string Key { get; }

    /// <summary>Percent-encoded where it has to be; null leaves the parameter out.</summary>
    string? Value { get; }
}
