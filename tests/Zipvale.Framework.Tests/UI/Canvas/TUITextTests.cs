using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class TUITextTests : CanvasTest
{
    private readonly Font _brush = new() { Name = "Brush" };
    private readonly LocalizationService _service;

    public TUITextTests()
    {
        SaveManager.PrewarmInstance();
        _service = new LocalizationService([new LocalizedFont(_brush, Locale.Parse("ja")!)]);
        CoreServices.Set<ILocalizationService>(_service);
        Speak("en");
    }

    [Fact]
    public void WordsStyleAndFontFollowTheLanguageAndComeBack()
    {
        var text = Box()
            .AddComponent<TUIText>(static text =>
                (text._localizationKey, text._isUppercase, text.FontData) = (
                    "CANCEL_BUTTON_MSG",
                    true,
                    new FontData { Style = FontStyle.Bold }
                )
            );
        Speak("ja");
        Assert.Equal(("キャンセル", FontStyle.Normal, _brush), (text.Value, text.FontStyle, text.Font));

        text.IsEnabled = false;
        Speak("de");
        Assert.Equal("キャンセル", text.Value);
        text.IsEnabled = true;
        Assert.Equal(("ABBRECHEN", FontStyle.Bold, Font.Default), (text.Value, text.FontStyle, text.Font));

        text.LocalizationKey = "NO_SUCH_KEY";
        Assert.Equal("ABBRECHEN", text.Value);
    }

    [Theory]
    [InlineData("en", "一\u200B二", "一 二")]
    [InlineData("zh-Hant", "一\u200B二", "一二")]
    [InlineData("zh", "一二三－四", "一二\n三－四")]
    [InlineData("zh", "－一二", "－一二")]
    [InlineData("zh", "一\n－二", "一\n－二")]
    public void ChineseLosesItsBreakMarksAndNoLineBeginsWithPunctuation(string locale, string value, string expected)
    {
        Speak(locale);
        var text = Box(0, 0, 90, 400).AddComponent<TUIText>();
        text.Value = value;
        Frame();

        Assert.Equal(expected, text.Value);
    }

    [Fact]
    public void FormattingNothingButPunctuationEnds()
    {
        var text = Box(0, 0, 60, 400).AddComponent<TUIText>(static text => text.Text = new string('－', 30));
        TextLineBreakFormatter.FormatText(text);

        Assert.Equal(30, text.Text.Count(static character => character == '－'));
    }

    [Fact]
    public void ACopyInASubstituteFontReturnsToItsOwn()
    {
        var text = Box()
            .AddComponent<TUIText>(static text =>
                (text._localizationKey, text.FontData) = ("CANCEL_BUTTON_MSG", new FontData { Style = FontStyle.Bold })
            );
        Speak("ja");
        var copy = SceneObject.Copy(text, Root);
        Assert.Equal((_brush, FontStyle.Normal), (copy.Font, copy.FontStyle));
        Speak("de");
        Assert.Equal((Font.Default, FontStyle.Bold), (copy.Font, copy.FontStyle));
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void ContentIsBuiltLineByLineFromItsPools(bool isActiveAtFirst, bool arePoolsFirst)
    {
        var holder = Box();
        holder.SceneObject.SetActive(isActiveAtFirst);
        var (early, late) = (Box(parent: holder), Box(parent: holder));
        var (images, texts) = (
            Box(parent: arePoolsFirst ? early : late).AddComponent<TUIImagePool>(),
            Box(parent: arePoolsFirst ? early : late).AddComponent<TUITextPool>()
        );
        var content = Box(parent: arePoolsFirst ? late : early)
            .AddComponent<TUITextContent>(content => (content._imagePool, content._textPool) = (images, texts));
        content.Value = "Hello\n<IMG src='Textures/Canvas/Check.png' /> dropped\n<img src=\"../Missing\"/>\n\nWorld";
        holder.SceneObject.SetActive(true);
        if (!arePoolsFirst)
        {
            Frame(0);
        }

        Assert.Equal(["Hello", "Check", "", "World"], Shown());

        content.Value = "Again";
        Assert.Equal(["Again"], Shown());
        Assert.Equal((3, 0), (texts.CountAll, images.CountActive));

        IEnumerable<string> Shown() =>
            content
                .SceneObject.GetComponentsInChildren<Graphic>()
                .Select(static graphic => graphic is TUIText text ? text.Value : graphic.Name);
    }

    [Fact]
    public void ContentCanHoldItsOwnPools()
    {
        var box = Box();
        var texts = box.AddComponent<TUITextPool>();
        var content = box.AddComponent<TUITextContent>(content => content._textPool = texts);
        foreach (var value in new[] { "One\nTwo", "Three", "Four\nFive" })
        {
            content.Value = value;
            Assert.Equal(
                value.Split('\n'),
                box.SceneObject.GetComponentsInChildren<TUIText>().Select(static text => text.Value)
            );
        }
    }

    private void Speak(string locale) => _service.Locale = Locale.Parse(locale);
}
