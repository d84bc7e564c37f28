using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The sentence of a gate that leads to another app, in parts that each have their own look.</summary>
public sealed class ExitGateTitleText : Component
{
    internal TUIText? _appName;
    internal TUIText? _endPart;
    internal TUIText? _firstPartText;
    internal TUIText? _middlePart;

    public void SetText(string firstPart, string appName, string middlePart, string endPart)
    {
        _appName.OrNull()?.SetValue(appName);
        _endPart.OrNull()?.SetValue(endPart);
        _firstPartText.OrNull()?.SetValue(firstPart.Replace("[APP_NAME]", appName));
        _middlePart.OrNull()?.SetValue(middlePart);
    }
}
