using Zipvale.Engine;

namespace Zipvale.Framework;

public sealed class TUIDropdown : Dropdown, ITUIElement
{
    /// <summary>The text of the chosen option; empty when there are none.</summary>
    public string CurrentSelection() => Options.ElementAtOrDefault(Value) ?? "";
}
