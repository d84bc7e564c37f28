/*
 * Keeps the tag's visibility in step with ShowESRB, from creation until destruction; without a
 * configuration the tag is hidden.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Shows the rating board's tag while the configuration allows it.</summary>
public sealed class ESRBTag : Component
{
    internal SceneObject? _tag;

    protected override void OnCreate()
    {
        base.OnCreate();
        SettingsInitializer.ConfigurationUpdated += Refresh;
        Refresh(SettingsInitializer.Configuration);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // SettingsInitializer's event would otherwise keep a reference to the destroyed component
        // and go on calling it.
        SettingsInitializer.ConfigurationUpdated -= Refresh;
    }

    private void Refresh(SettingsConfiguration? configuration) =>
        _tag.OrNull()?.SetActive(configuration != null && configuration.ShowESRB);
}
