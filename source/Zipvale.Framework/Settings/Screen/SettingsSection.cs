using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A part of the settings, such as a row, which may unfold to show more. The configuration can disable it by its id.
/// </summary>
public class SettingsSection : TUIExpandableSection, ITUIStylable, ISettingsConfigurable
{
    internal TUIImage? Background;
    internal TUIText? Label;

    /// <summary>The object that is hidden while the section is disabled.</summary>
    internal SceneObject? SectionContainer;

    /// <summary>One of <see cref="SectionIds"/>, or empty.</summary>
    internal string SectionId = "";

    private SettingsConfiguration? _configuration;

    /// <summary>Whether the section shows the present configuration. A disabled one does not.</summary>
    private bool _isInitialized;

    public SettingsConfiguration? Configuration
    {
        get => _configuration;
        set => SetConfiguration(value);
    }

    public virtual TUIStyleResource? Style
    {
        set
        {
            if (value != null)
            {
                Background.OrNull()?.Color = value.NeutralColor;
                Label.OrNull()?.Color = value.ButtonTextColors.Normal;
            }
        }
    }

    protected virtual bool IsSectionEnabled => _configuration != null && _configuration.IsSectionEnabled(SectionId);

    protected override void OnActivated()
    {
        base.OnActivated();
        RegisterDelegates();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        UnregisterDelegates();
    }

    public virtual void UpdateEnabledStatus()
    {
        var isEnabled = IsSectionEnabled;
        if (isEnabled && !_isInitialized && _configuration != null)
        {
            _isInitialized = true;
            Initialize(_configuration);
        }

        SetSectionActive(isEnabled);
    }

    public void SetSectionActive(bool isActive) => SectionContainer.OrNull()?.SetActive(isActive);

    protected virtual void Initialize(SettingsConfiguration configuration) { }

    protected virtual void RegisterDelegates() { }

    protected virtual void UnregisterDelegates() { }

    protected virtual void SetConfiguration(SettingsConfiguration? configuration)
    {
        _configuration = configuration;
        _isInitialized = IsSectionEnabled;
        if (_isInitialized)
        {
            Initialize(configuration!);
        }
        else
        {
            SetSectionActive(false);
        }
    }
}
