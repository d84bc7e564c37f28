namespace Zipvale.Game;

/// <summary>How much a picture of words is to be scaled in one language. Kept for other games.</summary>
[Serializable]
public sealed class LanguageSpriteAdjustment
{
    public GameEnums.eSupportedLanguages Language;
    public bool IsUpgrade;
    public float ScaleAdjustment;
}
