namespace Zipvale.Framework;

/// <summary>A filter with a list of entries: where one's conditions hold, its values replace the document's.</summary>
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

    /// <summary>Of two entries with the same key, the later one counts.</summary>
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
