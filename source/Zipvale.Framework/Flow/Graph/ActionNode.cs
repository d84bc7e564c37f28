using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>An action of the flow graph: which view it displays, and what happens to those already shown.</summary>
public sealed class ActionNode
{
    /// <summary>Name of the parameter that holds the key of the action that displayed the view.</summary>
    public const string ActionParam = "ACTION";

    /// <summary>Name of the parameter that holds the key of the view that was on top before.</summary>
    public const string FromParam = "FROM";

    public ActionNode(XmlElement element)
    {
        var attributes = element.Attributes;
        Key = element.GetAttribute("key");
        View = element.GetAttribute("view");
        Loading = attributes.GetBool("loading", false);
        Reload = attributes.GetBool("reload", false);
        Popup = attributes.GetBool("popup", false);
        Reposition = attributes.GetBool("reposition", true);
        Overlay = attributes.GetBool("overlay", true);
        Queue = attributes.GetBool("queue", false);
        UnstackAllPopup = attributes.GetBool("unstackAllPopup", false);
        UnstackPreviousPopup = attributes.GetBool("unstackPreviousPopup", false);
        Parameters[ActionParam] = Key;
        element.ReadParameters(AddParameter);
    }

    public ActionNode(
        string key,
        string view,
        bool loading,
        bool popup,
        bool reload,
        bool reposition,
        bool overlay,
        bool unstackAllPopup,
        bool unstackPreviousPopup,
        bool queue
    )
    {
        Key = key;
        View = view;
        Loading = loading;
        Popup = popup;
        Reload = reload;
        Reposition = reposition;
        Overlay = overlay;
        UnstackAllPopup = unstackAllPopup;
        UnstackPreviousPopup = unstackPreviousPopup;
        Queue = queue;
        Parameters[ActionParam] = key;
    }

    public string Key { get; }

    /// <summary>The view to display; empty closes the top view.</summary>
    public string View { get; }

    /// <summary>Covers the change with the loading screen, and frees the old views before the new one loads.</summary>
    public bool Loading { get; }

    /// <summary>Closes and reloads the view even when it is already shown.</summary>
    public bool Reload { get; }

    /// <summary>Opens the view on top of those shown, instead of replacing them.</summary>
    public bool Popup { get; }

    /// <summary>Moves the view to its depth in the stack. Otherwise the view keeps its position in the scene.</summary>
    public bool Reposition { get; }

    /// <summary>Shows the overlay behind a popup.</summary>
    public bool Overlay { get; }

    /// <summary>
    /// Waits when the flow is busy, instead of being dropped. Of several that wait, only the first that changes the
    /// view is sure to run.
    /// </summary>
    public bool Queue { get; }

    /// <summary>
    /// Closes every view above the bottom one before a popup opens, also when there is no view to open. If the popup is
    /// shown already, only the views above it close.
    /// </summary>
    public bool UnstackAllPopup { get; }

    /// <summary>Closes the top view before a popup opens, unless it is the only view.</summary>
    public bool UnstackPreviousPopup { get; }

    public Dictionary<string, object?> Parameters { get; } = [];

    /// <summary>Of duplicate keys, the first value is kept.</summary>
    public void AddParameter(string key, object? value)
    {
        if (!Parameters.TryAdd(key, value))
        {
            Log.Info($"A parameter with the key {key} already exists in the action {Key}");
        }
    }

    public object? GetParameter(string key) => Parameters.GetValueOrDefault(key);
}
