namespace Zipvale.Framework;

/// <summary>Replaces values of a configuration's document where its conditions hold.</summary>
public interface IFilter
{
    /// <param name="configuration">Gets what the filter replaces.</param>
    /// <param name="data">What the document says for this filter.</param>
    void Process(FilterableConfiguration configuration, object? data);
}
