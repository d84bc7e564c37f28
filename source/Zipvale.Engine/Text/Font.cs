namespace Zipvale.Engine;

/// <summary>Letters that texts are set in.</summary>
public sealed class Font : EngineObject;
