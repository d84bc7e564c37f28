/*
 * Checks which atlas frame a localized sprite picks, from a base name and a language code joined
 * together. The locale is set only after the component exists, so the sprite must follow a change
 * of language while it is shown.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Sprites;

public sealed class LocalizedSpriteTests : WorldTest
{
    /// <summary>
    /// The code is found in capitals for "zh" and as written for "zh-Hant". There is no German
    /// frame, so "de" takes the fallback language, and without one the sprite shows "Draw", the
    /// first in the atlas.
    /// </summary>
    [Theory]
    [InlineData("zh", "", "WinsZH")]
    [InlineData("zh-Hant", "", "Winszh-Hant")]
    [InlineData("de", "EN", "WinsEN")]
    [InlineData("de", "", "Draw")]
    public void TheFrameOfTheLanguageIsShownOrElseOneThatStandsIn(string locale, string fallback, string expected)
    {
        SaveManager.PrewarmInstance();
        var service = new LocalizationService(null);
        CoreServices.Set<ILocalizationService>(service);
        var atlas = new SceneObject("Atlas").AddComponent<TavroSpriteAtlasData>();
        atlas.Sprites = ["Draw", "WinsEN", "WinsZH", "Winszh-Hant"];
        var sprite = new SceneObject("Wins").AddComponent<TavroSprite>(sprite => sprite._atlasData = atlas);
        sprite.AddComponent<LocalizedSprite>(words =>
            (words._spriteBaseName, words._fallbackLanguage) = ("Wins", fallback)
        );

        service.Locale = Locale.Parse(locale)!;
        Assert.Equal(expected, sprite.CurrentSprite);
    }
}
