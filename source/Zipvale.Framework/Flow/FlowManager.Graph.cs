using System.Globalization;
using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Reading the flow graph from its text resources.</summary>
public sealed partial class FlowManager
{
    private const string GraphPath = "XML/Flow";

    private static bool s_clearActionQueue;
    private static float s_loadingDepth;
    private static float s_overlayDepth;
    private static float s_overlayOffset;
    private static float s_popupDepth;
    private static float s_popupDepthOffset;

    static FlowManager()
    {
        ResetGraphSettings();
        Application.WorldEmptied += ResetGraphSettings;
    }

    /// <summary>
    /// Reads the graph and its overrides, and stores the initial view for the launch. Empty arguments are ignored. A
    /// change of screens that is under way is completed with the new graph, and actions wait for it as usual.
    /// </summary>
    public void Initialize(string? path, string? overridesPath, string? initialViewKey)
    {
        if (!string.IsNullOrEmpty(path))
        {
            ReadGraph(path);
        }

        if (!string.IsNullOrEmpty(overridesPath))
        {
            LoadOverrides(overridesPath, Views, FlowActions);
        }

        if (!string.IsNullOrEmpty(initialViewKey))
        {
            _initialViewKey = initialViewKey;
        }
    }

    /// <summary>
    /// Returns the views and global actions of every graph file; of duplicate keys, the first is kept. If any file
    /// cannot be read, the result is empty.
    /// </summary>
    public static FlowManagerXMLData Load(string path)
    {
        var graph = new FlowManagerXMLData([], []);
        try
        {
            foreach (var file in GraphFiles(path))
            {
                var document = Parse(file);
                ReadGraphSettings(document);
                foreach (var action in NodesOf(document, "action").Select(static element => new ActionNode(element)))
                {
                    if (!graph.FlowActions.TryAdd(action.Key, action))
                    {
                        Zazoriv.Log(Tag, $"An action with the key {action.Key} already exists in the FlowManager");
                    }
                }

                ProcessXmlViewNodes(document, graph.Views);
            }

            return graph;
        }
        catch (Exception exception)
        {
            Zazoriv.LogException(Tag, $"The flow graph cannot be read: {exception.Message}");
            return new FlowManagerXMLData([], []);
        }
    }

    public static void ProcessXmlViewNodes(XmlDocument document, Dictionary<string, ViewNode> views)
    {
        foreach (var element in NodesOf(document, "view"))
        {
            var key = element.GetAttribute("key");
            if (key.Length == 0)
            {
                continue;
            }

            if (views.ContainsKey(key))
            {
                Zazoriv.LogWarning(Tag, $"A view with the key {key} already exists");
            }
            else
            {
                views.Add(key, new ViewNode(element));
            }
        }
    }

    /// <summary>Reads views and actions that completely replace those with the same keys.</summary>
    public static void LoadOverrides(
        string path,
        Dictionary<string, ViewNode> views,
        Dictionary<string, ActionNode> actions
    )
    {
        if (Resources.Load<TextAsset>(path) is not { Text.Length: > 0 } file)
        {
            return;
        }

        var document = Parse(file);
        foreach (var element in NodesOf(document, "action"))
        {
            var action = new ActionNode(element);
            actions[action.Key] = action;
        }

        var replacing = new Dictionary<string, ViewNode>();
        ProcessXmlViewNodes(document, replacing);
        foreach (var (key, view) in replacing)
        {
            views[key] = view;
        }
    }

    private void ReadGraph(string path) => (Views, FlowActions) = Load(path);

    private static List<TextAsset> GraphFiles(string path)
    {
        var files = Resources.LoadAll<TextAsset>(GraphPath);
        if (path != GraphPath || files.Count == 0)
        {
            files.Add(
                Resources.Load<TextAsset>(path) ?? throw new FileNotFoundException($"There is no flow graph at {path}.")
            );
        }

        return files;
    }

    private static XmlDocument Parse(TextAsset file)
    {
        var document = new XmlDocument();
        document.LoadXml(file.Text);
        return document;
    }

    private static IEnumerable<XmlElement> NodesOf(XmlDocument document, string name) =>
        document.DocumentElement is { Name: "flow" } flow ? flow.ChildrenNamed(name) : [];

    /// <summary>Missing attributes keep their previous values, even those of an earlier graph.</summary>
    private static void ReadGraphSettings(XmlDocument document)
    {
        if (document.DocumentElement is not { Name: "flow", Attributes: var attributes })
        {
            return;
        }

        s_clearActionQueue = attributes.GetBool("clearActionQueue", s_clearActionQueue);
        s_loadingDepth = Depth("loadingDepth", s_loadingDepth);
        s_overlayDepth = Depth("overlayDepth", s_overlayDepth);
        s_overlayOffset = Depth("overlayOffset", s_overlayOffset);
        s_popupDepth = Depth("popupDepth", s_popupDepth);
        s_popupDepthOffset = Depth("popupDepthOffset", s_popupDepthOffset);

        float Depth(string name, float held) =>
            attributes.TryParseFloat(name, NumberStyles.Any, CultureInfo.InvariantCulture, out var value)
                ? value
                : held;
    }

    private static void ResetGraphSettings()
    {
        s_clearActionQueue = true;
        s_loadingDepth = LoadingDepth;
        s_overlayDepth = OverlayDepth;
        // This is the default for views created in code. For views read from the graph, the default is `OverlayOffset`.
        s_overlayOffset = 0;
        s_popupDepth = PopupDepth;
        s_popupDepthOffset = PopupDepthOffset;
    }
}
