namespace Zipvale.Framework;

/// <summary>Names the style of all screens that set no other.</summary>
[ResourcePath("UI/TUIStyle")]
public sealed class TUIStyle : ScriptableSingleton<TUIStyle>
{
    internal TUIStyleResource? _styleResource;

    public TUIStyleResource? Style => _styleResource;
}
