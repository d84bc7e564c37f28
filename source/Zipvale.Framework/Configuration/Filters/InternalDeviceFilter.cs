namespace Zipvale.Framework;

/// <summary>Matches internal test devices.</summary>
public sealed class InternalDeviceFilter : ConfigurationFilter
{
    private readonly IAuthenticationService? _service = CoreServices.Get<IAuthenticationService>();
    private readonly bool _wasInternal;

    private FilterableConfiguration? _configuration;

    public InternalDeviceFilter()
    {
        if (_service is not null)
        {
            _wasInternal = _service.IsAuthenticated;
            _service.Updated += OnUpdated;
        }
    }

    public override void Process(FilterableConfiguration configuration, object? data)
    {
        _configuration = configuration;
        base.Process(configuration, data);
    }

    protected override bool AreRequirementsMet(Hashtable content) => _service?.IsAuthenticated ?? false;

    /// <summary>
    /// Reloads the configuration if the check has changed the status. Handles only the first check: if that changes
    /// nothing, later changes are missed.
    /// </summary>
    private void OnUpdated(IAuthenticationService service)
    {
        service.Updated -= OnUpdated;
        if (_configuration != null && service.IsAuthenticated != _wasInternal)
        {
            _configuration.Load();
        }

        _configuration = null;
    }
}
