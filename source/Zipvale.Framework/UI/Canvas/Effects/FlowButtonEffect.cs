/*
 * Connects a button's release to the flow system. The base class subscribes to the button and
 * passes on configurations, which may replace Action before or after activation. A release reads
 * Action and Parameters at that moment, so a later change counts from the next release on.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A parameter of a flow action as it is authored.</summary>
public sealed record SerializeableKeyValuePair(string Key, string Value);

/// <summary>Triggers a flow action when the button is released. The configuration can replace this action.</summary>
public class FlowButtonEffect : TUIButtonEffect
{
    internal SerializeableKeyValuePair[]? Parameters;

    public string? Action { get; set; }

    protected override void OnButtonReleased(ITUIButton button)
    {
        base.OnButtonReleased(button);
        // Without an action or a flow manager, the release is ignored silently.
        if (!string.IsNullOrEmpty(Action) && !FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.TriggerAction(Action, BuildParameters());
        }
    }

    protected override void OnConfigurationUpdated(TavroUIConfiguration? config)
    {
        base.OnConfigurationUpdated(config);
        // A missing entry or an empty FlowAction keeps the current action, including one set by an
        // earlier configuration.
        if (
            config.OrNull()?.ButtonEffectsSettings.GetValueOrDefault(ConfigID) is { FlowAction: { Length: > 0 } action }
        )
        {
            Action = action;
        }
    }

    /// <summary>
    /// Builds a new table for each release, or null if there are no parameters. With ("id", "1")
    /// followed by ("id", "2"), it logs a warning and passes "2".
    /// </summary>
    private Dictionary<string, object?>? BuildParameters()
    {
        if (Parameters is null or [])
        {
            return null;
        }

        var table = new Dictionary<string, object?>();
        foreach (var (key, value) in Parameters)
        {
            if (table.ContainsKey(key))
            {
                Zazoriv.LogWarning($"The parameter {key} is given twice; the last one counts.", this);
            }

            table[key] = value;
        }

        return table;
    }
}
