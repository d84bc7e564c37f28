namespace Zipvale.Framework;

/// <summary>A flow graph as it was read: its views and its global actions by their keys.</summary>
public sealed record FlowManagerXMLData(Dictionary<string, ViewNode> Views, Dictionary<string, ActionNode> FlowActions);
