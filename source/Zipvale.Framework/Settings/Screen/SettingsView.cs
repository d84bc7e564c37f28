/*
 * Feeds the settings page from the current configuration and keeps the world's cameras off while
 * it is open. Loading the view subscribes to configuration updates and applies the present
 * configuration at once; each update rebuilds the custom rows, hands the configuration to the
 * parts below this object and refreshes the sections. Opening remembers which cameras were
 * enabled. Leave, reached from both closing and deactivation, enables them again and ends the
 * subscription.
 */
using System.Globalization;
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The grown-ups' page: passes the configuration to its rows, and disables the world's cameras while it is open.
/// </summary>
public sealed class SettingsView : TUIView
{
    public const string FlowAction = "GO_TO_SETTINGS";

    private static readonly List<string> s_ignoredCameras = ["GUICamera"];

    internal RectTransform? _content;

    private readonly List<SceneObject> _customButtons = [];
    private readonly List<Camera> _camerasToRestore = [];
    private List<SettingsSection> _sections = [];

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        SettingsInitializer.ConfigurationUpdated += OnConfigurationUpdated;
        // The event reports later updates only, so the present configuration is applied by hand.
        // If it is null, the sections are still collected.
        OnConfigurationUpdated(SettingsInitializer.Configuration);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        // A filled list means that this view has already switched the cameras off. Only enabled
        // ones are remembered, so a camera that was off before stays off afterwards.
        if (!CameraManager.IsInstanceNull && _camerasToRestore.Count == 0)
        {
            var cameras = CameraManager.Instance;
            _camerasToRestore.AddRange(cameras.LivingCameras().Where(static camera => camera.IsEnabled));
            cameras.SetAllCamerasEnabled(false, s_ignoredCameras);
        }
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        UpdateSections();
    }

    protected override void OnViewClosed()
    {
        Leave();
        base.OnViewClosed();
    }

    /// <summary>The program may restart while the settings are open.</summary>
    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        Leave();
    }

    private void OnConfigurationUpdated(SettingsConfiguration? configuration)
    {
        if (configuration != null)
        {
            // The copies come first, because the searches below must find their navigation groups
            // and configurable parts.
            PlaceCustomButtons(configuration.CustomButtons);
            SceneObject.GetComponentInChildren<TavroSettingsNavigationLayout>().OrNull()?.FindNavigationGroups();
            SceneObject
                .GetComponentsInChildren<ISettingsConfigurable>(includeInactive: true)
                .ForEach(part => part.Configuration = configuration);
            SetStyle(Style);
        }

        _sections = SceneObject.GetComponentsInChildren<SettingsSection>(includeInactive: true);
        UpdateSections();
    }

    private void UpdateSections() => _sections.ForEach(static section => section.OrNull()?.UpdateEnabledStatus());

    /// <summary>
    /// Adds a row from each template: at index 5 if the template is named like "Row05", else before the last row.
    /// </summary>
    private void PlaceCustomButtons(IReadOnlyList<SceneObject> templates)
    {
        _customButtons.ForEach(static button => DestroyNow(button));
        _customButtons.Clear();
        if (_content == null)
        {
            return;
        }

        foreach (var template in templates)
        {
            var button = SceneObject.Copy(template, _content);
            _customButtons.Add(button);
            button.Transform.LocalScale = Vector3.One;
            button.GetOrAddComponent<NavigationGroup>();
            if (
                template.Name.Length < 5
                || !int.TryParse(
                    template.Name.AsSpan(3, 2),
                    NumberStyles.None,
                    CultureInfo.InvariantCulture,
                    out var index
                )
            )
            {
                // The copy is already a child here: with 8 rows before, ChildCount is 9 and the
                // copy goes to 7, ahead of the former last row.
                button.Transform.SiblingIndex = Math.Max(_content.ChildCount - 2, 0);
                continue;
            }

            // With "Row05" and 9 children, the copy goes to 5 and children 6 to 8 become "Row06"
            // to "Row08", so that names match positions. An index past the end is cut to the last
            // place, and nothing is renamed.
            button.Transform.SiblingIndex = Math.Min(index, _content.ChildCount - 1);
            for (var later = index + 1; later < _content.ChildCount; later++)
            {
                _content.GetChild(later).Name = $"Row{later:00}";
            }
        }
    }

    private void Leave()
    {
        // A second run does no harm: there is no handler left to remove, and the list is empty.
        SettingsInitializer.ConfigurationUpdated -= OnConfigurationUpdated;
        _camerasToRestore.ForEach(static camera => camera.OrNull()?.IsEnabled = true);
        _camerasToRestore.Clear();
    }
}
