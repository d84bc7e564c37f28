/*
 * Covers the small extension methods on strings, lists, colours, rectangles and scene objects. The
 * tests are independent of one another, and most pair an input with a worked result. Where chance
 * or engine state is involved, a fixed seed, the state of Dice or a frame step makes the outcome
 * checkable.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class ExtensionTests : WorldTest
{
    /// <summary>
    /// A run of capitals is one word up to the capital that begins the next, so HTMLParser splits
    /// before "Parser". Digits form a word of their own, and repeated underscores give one
    /// separator, but a leading underscore still leaves one.
    /// </summary>
    [Theory]
    [InlineData("helloWorld", "Hello World")]
    [InlineData("HTMLParser", "Html Parser")]
    [InlineData("item2Count", "Item 2 Count")]
    [InlineData("my__var", "My Var")]
    [InlineData("_abc", " Abc")]
    [InlineData("ABC", "Abc")]
    [InlineData("", "")]
    public void IdentifiersBecomeTitles(string identifier, string title) =>
        Assert.Equal(title, identifier.ToTitleCaseInvariant(' '));

    /// <summary>
    /// The last case compares one accented character with the same letter spelled as two
    /// characters. They match linguistically but not ordinally, so the length to cut is that of the
    /// match in the text, not prefix.Length.
    /// </summary>
    [Theory]
    [InlineData("PreName", "Pre", "Name")]
    [InlineData("Name", "Pre", "Name")]
    [InlineData("Name", "", "Name")]
    [InlineData("\u00e9", "e\u0301", "")]
    public void PrefixesAreTrimmed(string text, string prefix, string expected) =>
        Assert.Equal(expected, text.TrimPrefix(prefix));

    [Fact]
    public void ListsAreShuffledAndSortedInPlace()
    {
        // Typed as IList so that Sort is the extension method and not the one List itself has.
        IList<int> list = [.. Enumerable.Range(0, 50)];
        // The fixed seed makes the shuffle repeatable. A random one could, however rarely, return
        // the original order and fail the next check.
        list.Shuffle(new Random(1));
        Assert.NotEqual(Enumerable.Range(0, 50), list);
        Assert.Contains(list.GetRandom(), list);
        list.Sort();
        Assert.Equal(Enumerable.Range(0, 50), list);
        Assert.Equal(list, list.ToArray());
    }

    [Fact]
    public void UntypedListsAreCopiedByType()
    {
        Assert.Equal(["a", null], new ArrayList { "a", null }.ToList<string?>());
        Assert.Equal([1.5], new ArrayList { 1.5 }.ToList<double>());
        // Elements are cast, not converted, so a boxed double does not become an int. A null is
        // accepted for string, but for double it is refused with the same exception type.
        Assert.Throws<InvalidCastException>(() => new ArrayList { 1.5 }.ToList<int>());
        Assert.Throws<InvalidCastException>(() => new ArrayList { null }.ToList<double>());
    }

    [Fact]
    public void AnEmptyListDrawsNoChance()
    {
        // An empty list must not advance the shared random state, or later draws would shift.
        var state = Dice.State;
        Assert.Null(new List<string>().GetRandom());
        Assert.Equal(state, Dice.State);
    }

    [Fact]
    public void ColoursAreInverted()
    {
        var colour = new Color32(10, 20, 30, 40);
        // Each colour channel becomes 255 minus itself, so 10 gives 245. Alpha stays 40 unless
        // asked for, and then becomes 215.
        Assert.Equal(new Color32(245, 235, 225, 40), colour.Invert());
        Assert.Equal(new Color32(245, 235, 225, 215), colour.Invert(includeAlpha: true));
    }

    [Fact]
    public void ARectangleTakesASizeWithinItsAnchors()
    {
        var parent = (RectTransform)new SceneObject("parent", typeof(RectTransform)).Transform;
        var child = (RectTransform)new SceneObject("child", parent, typeof(RectTransform)).Transform;
        (child.AnchorMin, child.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        child.SetSizeWithCurrentAnchors(new(80, 30));
        // SizeDelta is the size minus the span of the anchors. Horizontally they span the parent's
        // width of 100, so 80 - 100 = -20; vertically they coincide, so 30 stays 30. Widening the
        // parent to 200 then gives 200 - 20 = 180.
        Assert.Equal(new Vector2(-20, 30), child.SizeDelta);
        parent.Size = new(200, 200);
        Assert.Equal(new Vector2(180, 30), child.Size);
    }

    [Fact]
    public void DestroyedObjectsCountAsMissing()
    {
        var gone = new SceneObject("gone");
        gone.Destroy();
        Frame();
        // The C# reference is not null, yet the extension treats a destroyed object as a missing
        // argument.
        Assert.Throws<ArgumentNullException>("self", gone.Destroy);
    }
}
