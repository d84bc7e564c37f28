namespace Zipvale.Engine;

/// <summary>A whole text file.</summary>
public sealed class TextAsset(string text) : EngineObject
{
    public string Text { get; } = text;
}
