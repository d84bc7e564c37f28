namespace Zipvale.Framework;

/// <summary>A filter with a list of entries. The values of matching entries replace those of the document.</summary>
public abstract class ConfigurationFilter : IFilter
{
    public const string OverridesKey = "Overrides";

    public virtual void Process(FilterableConfiguration configuration, object? data)
    {
        if (configuration != null)
        {
            configuration.SetOverrides(GetOverrides(data as ArrayList));
        }
    }

    protected abstract bool AreRequirementsMet(Hashtable content);

    /// <summary>
    /// Collects the replacement values of all matching entries. If two of them replace the same value, the later one
    /// wins.
    /// </summary>
    protected virtual Hashtable GetOverrides(ArrayList? entries)
    {
        var overrides = new Hashtable();
        foreach (var entry in entries ?? [])
        {
            if (
                entry is Hashtable content
                && AreRequirementsMet(content)
                && content[OverridesKey] is Hashtable replacements
            )
            {
                foreach (var (key, value) in replacements)
                {
                    if (key.Length > 0)
                    {
                        overrides[key] = value;
                    }
                }
            }
        }

        return overrides;
    }
}
