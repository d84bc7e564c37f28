using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Settings that can differ between players. A document can contain filters, which replace some of its values if the
/// filter's conditions hold.
/// </summary>
public abstract class FilterableConfiguration : DynamicConfiguration
{
    private const string Tag = nameof(FilterableConfiguration);
    private const string FiltersKey = "Filters";

    private readonly Hashtable _overrides = [];

    /// <summary>
    /// Runs all filters of a document, which collect replacement values. Filters with a higher priority run later, and
    /// win.
    /// </summary>
    public static void ProcessFilters(JsonFile? file, FilterableConfiguration configuration)
    {
        if (GetRootObject<Hashtable?>(file, FiltersKey) is not { } filters)
        {
            return;
        }

        var sorted = new SortedDictionary<int, (string Name, object Entry)>();
        foreach (var (name, entry) in filters)
        {
            if (name.Length == 0 || entry is null)
            {
                continue;
            }

            var priority = (entry as Hashtable)?.GetValue("Priority", 0) ?? 0;
            if (entry is not Hashtable)
            {
                Zazoriv.LogWarningFormat(
                    Tag,
                    "Old format of filter detected for JSON: {0}. This may still work but filter priorities or content could be wrong when dealing with multiple filters.",
                    file!.FileKey
                );
            }

            while (sorted.ContainsKey(priority))
            {
                priority--;
            }

            sorted.Add(priority, (name, entry));
        }

        foreach (var (name, entry) in sorted.Values)
        {
            var data = entry is Hashtable table ? table.GetValue<ArrayList?>("Content", null) : entry;
            if (data is null)
            {
                continue;
            }

            if (CreateFilter(name) is { } filter)
            {
                filter.Process(configuration, data);
                continue;
            }

            Zazoriv.LogErrorFormat(
                Tag,
                "The Filter Type '{0}' could not be found. This filter was requested by the json file '{1}'. You might have a spelling mistake in the filter name or an out of date module.",
                name,
                file!.FileKey
            );
        }
    }

    /// <summary>Returns a top-level value of a document, or the type's default if there is none.</summary>
    public static T? GetRootObject<T>(JsonFile? file, string key) =>
        file == null || string.IsNullOrEmpty(key) ? default : file.Values.GetValue<T?>(key, default);

    /// <summary>Adds replacement values for the document.</summary>
    public void SetOverrides(Hashtable? overrides)
    {
        foreach (var (key, value) in overrides ?? [])
        {
            _overrides[key] = value;
        }
    }

    /// <summary>
    /// Evaluates the filters of the current document again, without raising an event. A value that was replaced before
    /// stays replaced, even if its filter no longer matches.
    /// </summary>
    public virtual void ReloadOverrides() => Filter(Configuration);

    /// <summary>Writes replacement values into a document and reads the settings from it.</summary>
    protected virtual void ApplyOverrides(JsonFile? file, Hashtable? overrides)
    {
        if (file == null || overrides is null)
        {
            return;
        }

        foreach (var (key, value) in overrides)
        {
            file.Values[key] = value;
        }

        LoadFromJsonFile(file);
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        FilterStatusHandler.RegisterCallback(ReloadOverrides);
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        FilterStatusHandler.DeregisterCallback(ReloadOverrides);
    }

    protected override void Preprocess(JsonFile file) => Filter(file);

    /// <summary>Creates a filter by its name in the document. No other types can be created from a document.</summary>
    private static IFilter? CreateFilter(string name)
    {
        switch (name)
        {
            case nameof(DateTimeFilter):
                return new DateTimeFilter();
            case nameof(InternalDeviceFilter):
                return new InternalDeviceFilter();
            case nameof(OSVersionFilter):
                return new OSVersionFilter();
            case nameof(RegionFilter):
                return new RegionFilter();
            case nameof(SaveManagerFilter):
                return new SaveManagerFilter();
            default:
                Zazoriv.LogExceptionFormat(Tag, "Invalid filter type: \"{0}\".", name);
                return null;
        }
    }

    private void Filter(JsonFile? file)
    {
        _overrides.Clear();
        ProcessFilters(file, this);
        ApplyOverrides(file, _overrides);
    }
}
