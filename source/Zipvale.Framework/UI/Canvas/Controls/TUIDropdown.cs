using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class TUIDropdown : Dropdown, ITUIElement
{
    /// <summary>The text of the chosen option, or an empty string if there are no options.</summary>
    public string CurrentSelection() => Options.ElementAtOrDefault(Value) ?? "";
}
