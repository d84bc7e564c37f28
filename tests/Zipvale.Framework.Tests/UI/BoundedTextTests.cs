/*
 * Checks how text is wrapped, shrunk to a box and kept current when code or the language changes
 * it. The wrapping rules are tested on plain strings, with the length as the width. The fitting
 * tests build a tilted text through Make, which leaves its mesh in _mesh, and read that mesh after
 * UpdateText, ForceRefresh or a frame. The language test builds its own object, because it needs a
 * localization service and a replacement font.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class BoundedTextTests : WorldTest
{
    private TextMesh _mesh = null!;

    /// <summary>
    /// Widths count characters. "aaa bbb" measures 7 and still breaks at 7, so words are joined
    /// only while the line stays below the limit. A word that is too long stays whole, a run of
    /// spaces shrinks to one, and an empty line survives. A zero-width space permits a break and is
    /// dropped from the result, while closing punctuation stays with the text before it, even after
    /// a space as in "Bravo !".
    /// </summary>
    [Theory]
    [InlineData("aaa bbb", 7, "aaa|bbb")]
    [InlineData("aaa bbb", 9, "aaa bbb")]
    [InlineData("a  b", 9, "a b")]
    [InlineData("aaaaaaaaa b", 5, "aaaaaaaaa|b")]
    [InlineData("one\n\ntwo", 9, "one||two")]
    [InlineData("Bravo ! Superbe", 7, "Bravo !|Superbe")]
    [InlineData("Sí, ¿bravo?", 5, "Sí,|¿bravo?")]
    [InlineData("The \"train\"", 5, "The|\"train\"")]
    [InlineData("小火车头\u200b，\u200b你能行", 5, "小火车头，|你能行")]
    [InlineData("小火车头\u200b「你能行」", 5, "小火车头|「你能行」")]
    [InlineData("꼬마 \u200b기관차는", 9, "꼬마 기관차는")]
    public void LinesBreakWhereTheLanguageLetsThem(string text, float width, string expected) =>
        Assert.Equal(
            expected,
            LocalizedTextUtility.FormatMultiline(text, width, static text => text.Length).Replace('\n', '|')
        );

    [Fact]
    public void ALineShrinksUntilItFits()
    {
        var text = Make("A long long name", new Vector3(100, 50, 0));
        var wide = _mesh.LocalBounds.Size.X;
        Assert.Equal(100, wide, 1);
        text.UpdateText("A");
        // A short text gets back the full size of 40 that Make sets; the earlier shrinking must
        // not stick.
        Assert.Equal(40, _mesh.CharacterSize);
        text.UpdateText("Two\nlines");
        // Without IsMultiline a line break is turned into a space.
        Assert.Equal("Two lines", _mesh.Text);
    }

    [Fact]
    public void SeveralLinesShrinkByStepsUntilTheyAreNoHigherThanTheBox()
    {
        var text = Make("The little engine can and will climb the hill", new Vector3(200, 90, 0), isMultiline: true);
        Assert.Contains('\n', _mesh.Text);
        // The lower bounds catch a fit that shrinks the text much further than the box requires.
        Assert.InRange(_mesh.LocalBounds.Size.X, 100, 200);
        Assert.InRange(_mesh.LocalBounds.Size.Y, 50, 90);
        // Starting at 40 and going down by 0.5 keeps the size a multiple of 0.5.
        Assert.Equal(0, _mesh.CharacterSize % 0.5f);

        // In a larger box the original text is wrapped again, not the already wrapped one.
        text.GetComponent<BoxCollider>()!.Size = new Vector3(2000, 90, 0);
        text.ForceRefresh();
        Assert.DoesNotContain('\n', _mesh.Text);
        Assert.Equal(40, _mesh.CharacterSize);
    }

    [Fact]
    public void AStepOfNothingDoesNotHang()
    {
        // With a step of 0 the size would never fall, so a loop that waits for the height of 10
        // could not end. The width is still expected to fit, but the height is not checked.
        var text = Make("The little engine can", new Vector3(100, 10, 0), isMultiline: true, step: 0);
        Assert.True(_mesh.LocalBounds.Size.X <= 100.1f);
        text.ForceRefresh();
    }

    [Fact]
    public void WhatOthersWriteIntoTheMeshIsFittedInTheSameFrame()
    {
        Make("A", new Vector3(100, 50, 0));
        _mesh.Text = "Quite a long name";
        // The direct write goes round UpdateText, so the component has to notice it during the
        // frame.
        Frame();
        Assert.Equal(100, _mesh.LocalBounds.Size.X, 1);
    }

    [Fact]
    public void ATextThatWasEmptiedShowsTheSameWordsAgain()
    {
        var text = Make("A", new Vector3(100, 50, 0));
        text._cancelRefreshIfTextSizeIsZero = true;
        // The second "3" equals the last text that had a size. It must still be shown, although
        // the refresh for the empty text between them may have been cancelled.
        foreach (var words in (string[])["3", "", "3"])
        {
            text.UpdateText(words);
            Frame();
            Assert.Equal((words, words), (_mesh.Text, text.CurrentText));
        }
    }

    [Fact]
    public void TheLastToWriteATextWins()
    {
        var text = Make("A", new Vector3(100, 50, 0));
        _mesh.Text = "B";
        // The component already holds "A", yet this call may not be skipped as unchanged, because
        // the mesh says "B" by now.
        text.UpdateText("A");
        Frame();
        Assert.Equal("A", _mesh.Text);
    }

    [Fact]
    public void ATextAndItsLettersFollowTheLanguage()
    {
        SaveManager.PrewarmInstance();
        var brush = new Font { Name = "Brush" };
        var service = new LocalizationService([
            new LocalizedFont(brush, Locale.Parse("ja")!) { Scale = 0.5f, Offset = new Vector3(0, 3, 0) },
        ]);
        CoreServices.Set<ILocalizationService>(service);
        service.Locale = Locale.Parse("de")!;
        var holder = new SceneObject("Text");
        _mesh = holder.AddComponent<TextMesh>(static mesh => mesh.CharacterSize = 40);
        holder.AddComponent<LocalizedText>(static text =>
            (text.LocalizedKey, text.DefaultText) = ("SETTINGS_MUSIC", "Music")
        );
        holder.AddComponent<LocalizedFontText>();
        Frame();
        Assert.Equal(("Musik", 40f), (_mesh.Text, _mesh.CharacterSize));

        // Repeated switching shows that scale and offset do not pile up: the size goes from 40 to
        // 20 and back, not on to 10, and y returns to 0. No frame runs between, so a change of
        // locale has to take effect at once.
        for (var i = 0; i < 3; i++)
        {
            service.Locale = Locale.Parse("ja")!;
            Assert.Equal(("音楽", 20f), (_mesh.Text, _mesh.CharacterSize));
            Assert.Equal((brush, 3f), (_mesh.Font, holder.Transform.LocalPosition.Y));
            service.Locale = Locale.Parse("fr")!;
        }

        Assert.Equal(("Musique", 40f), (_mesh.Text, _mesh.CharacterSize));
        Assert.Equal(0, holder.Transform.LocalPosition.Y);

        // Other code moves the text and makes it larger, and a copy is made while the font is replaced.
        holder.Transform.LocalPosition = new Vector3(5, 50, 0);
        holder.GetComponent<BoundedText>()!.DefaultCharacterSize = 60;
        service.Locale = Locale.Parse("ja")!;
        var copy = SceneObject.Copy(_mesh);
        // The replacement font works on the new values: 60 * 0.5 = 30 and 50 + 3 = 53.
        Assert.Equal((new Vector3(5, 53, 0), 30f), (copy.Transform.LocalPosition, copy.CharacterSize));
        service.Locale = Locale.Parse("de")!;
        foreach (var mesh in new[] { _mesh, copy })
        {
            // The copy was made with the scaled values, so it must also know the unscaled ones to
            // get back to 60 and y = 50.
            Assert.Equal((new Vector3(5, 50, 0), 60f), (mesh.Transform.LocalPosition, mesh.CharacterSize));
            Assert.NotSame(brush, mesh.Font);
        }
    }

    private BoundedText Make(string words, Vector3 box, bool isMultiline = false, float step = 0.5f)
    {
        var holder = new SceneObject("Text");
        // The tilt makes bounds along the world's axes differ from the local bounds that the tests
        // read.
        holder.Transform.EulerAngles = new Vector3(0, 0, 30);
        _mesh = holder.AddComponent<TextMesh>(mesh => (mesh.Text, mesh.CharacterSize) = (words, 40));
        holder.AddComponent<BoxCollider>(collider => collider.Size = box);
        var text = holder.AddComponent<BoundedText>(text =>
            (text.IsMultiline, text.MultilineCharacterSizeStep) = (isMultiline, step)
        );
        // Fits the text now, so that a test can read the mesh without running a frame.
        text.Initialize();
        return text;
    }
}
