using System.Globalization;
using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A view of the flow graph: the scene that contains it, and how it behaves while it is on top.</summary>
public sealed class ViewNode
{
    public ViewNode(XmlElement element)
    {
        var attributes = element.Attributes;
        Key = element.GetAttribute("key");
        Name = element.GetAttribute("name");
        DefaultAction = element.GetAttribute("defaultAction");
        ContextName = element.GetAttribute("contextName");
        ExitsOnBack = attributes.GetBool("exitsOnBack", false);
        OverlayOffset = attributes.TryParseFloat(
            "overlayOffset",
            NumberStyles.Any,
            CultureInfo.InvariantCulture,
            out var offset
        )
            ? offset
            : FlowManager.OverlayOffset;
        TrackTelemetry = attributes.GetBool("trackTelemetry", true);
        ClearActionQueue = attributes.GetBool("clearActionQueue", false);
        element.ReadParameters(AddParameter);
        foreach (var action in element.ChildrenNamed("action"))
        {
            AddAction(new ActionNode(action));
        }
    }

    public ViewNode(
        string key,
        string name,
        float? overlayOffset,
        bool exitOnBack,
        string contextName,
        bool trackTelemetry
    )
    {
        Key = key;
        Name = name;
        OverlayOffset = overlayOffset;
        ExitsOnBack = exitOnBack;
        ContextName = contextName;
        TrackTelemetry = trackTelemetry;
    }

    public string Key { get; }

    /// <summary>Name of the scene, and of its root object, which carries the view.</summary>
    public string Name { get; }

    /// <summary>The action that the back button triggers.</summary>
    public string? DefaultAction { get; }

    /// <summary>The name under which analytics log the time on this view.</summary>
    public string ContextName { get; }

    /// <summary>Whether the back button asks the player about leaving the game.</summary>
    public bool ExitsOnBack { get; set; }

    /// <summary>Depth of the overlay relative to this view.</summary>
    public float? OverlayOffset { get; }

    public bool TrackTelemetry { get; }

    /// <summary>
    /// Whether the remaining queued actions are dropped when this view comes to the top, even if the graph's
    /// `clearActionQueue` is off.
    /// </summary>
    public bool ClearActionQueue { get; }

    public Dictionary<string, object?> Parameters { get; } = [];

    /// <summary>The view's own actions, which take precedence over the global ones.</summary>
    public Dictionary<string, ActionNode> Actions { get; } = [];

    /// <summary>Of duplicate keys, the first action is kept.</summary>
    public void AddAction(ActionNode action)
    {
        if (!Actions.TryAdd(action.Key, action))
        {
            Log.Info($"An action with the key {action.Key} already exists in the view {Key}");
        }
    }

    public ActionNode? GetAction(string key) => Actions.GetValueOrDefault(key);

    /// <summary>Of duplicate keys, the first value is kept.</summary>
    public void AddParameter(string key, object? value)
    {
        if (!Parameters.TryAdd(key, value))
        {
            Log.Info($"A parameter with the key {key} already exists in the view {Key}");
        }
    }

    public object? GetParameter(string key) => Parameters.GetValueOrDefault(key);
}
