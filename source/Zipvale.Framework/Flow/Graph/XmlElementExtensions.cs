using System.Xml;

namespace Zipvale.Framework;

/// <summary>Reads the child elements that views and actions of a flow graph share.</summary>
internal static class XmlElementExtensions
{
    public static IEnumerable<XmlElement> ChildrenNamed(this XmlElement self, string name) =>
        self.ChildNodes.OfType<XmlElement>().Where(child => child.Name == name);

    /// <summary>Passes each parameter that has a key to `add`.</summary>
    public static void ReadParameters(this XmlElement self, Action<string, object?> add)
    {
        foreach (var parameter in self.ChildrenNamed("parameter"))
        {
            if (parameter.GetAttribute("key") is { Length: > 0 } key)
            {
                add(key, parameter.InnerText);
            }
        }
    }
}
