namespace Zipvale.Framework;

/// <summary>Replaces values of a configuration's document if the filter's conditions hold.</summary>
public interface IFilter
{
    /// <param name="configuration">Receives the replacement values.</param>
    /// <param name="data">The document's data for this filter.</param>
    void Process(FilterableConfiguration configuration, object? data);
}
