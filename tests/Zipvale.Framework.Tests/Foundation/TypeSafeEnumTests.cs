/*
 * Checks enumerations made of static fields: a member's text is its field's name, and each type's
 * implicit operator turns a text back into a member. Both private enumerations have an INIT, so a
 * lookup within one type can be told from one across types. A small range test closes the class.
 */
namespace Zipvale.Framework.Tests.Foundation;

public class TypeSafeEnumTests
{
    private class Weather : TypeSafeEnum
    {
        public static readonly Weather INIT = new();
        public static readonly Weather SUNNY = new();

        public static implicit operator Weather?(string value) => ImplicitOperator<Weather>(value);
    }

    private class Mood : TypeSafeEnum
    {
        public static readonly Mood INIT = new();
        public static readonly Mood HAPPY = new();

        public static implicit operator Mood?(string value) => ImplicitOperator<Mood>(value);
    }

    [Fact]
    public void ItsTextIsTheNameOfItsField()
    {
        Assert.Equal("SUNNY", Weather.SUNNY);
        Assert.Equal("HAPPY", $"{Mood.HAPPY}");
    }

    [Fact]
    public void TextsFindTheMembersOfTheirOwnEnumerationFirst()
    {
        Weather? weather = "INIT";
        Mood? mood = "INIT";
        Assert.Same(Weather.INIT, weather);
        Assert.Same(Mood.INIT, mood);

        // SUNNY exists only in the other enumeration, so the conversion gives null; RAINY exists
        // in neither, so it throws.
        mood = "SUNNY";
        Assert.Null(mood);
        Assert.True(TypeSafeEnum.TryGetValue("HAPPY", out var member));
        Assert.Same(Mood.HAPPY, member);
        Assert.False(TypeSafeEnum.TryGetValue("happy", out _));
        Assert.Throws<InvalidCastException>(() => mood = "RAINY");
    }

    /// <summary>
    /// The ratio is clamped to 0 through 1: -1 gives the first bound, 2 gives the second, and 0.5
    /// gives 4 + (2 - 4) * 0.5 = 3.
    /// </summary>
    [Theory]
    [InlineData(-1, 4)]
    [InlineData(0.5f, 3)]
    [InlineData(2, 2)]
    public void ARangeMayRunDownwards(float ratio, float expected) =>
        Assert.Equal(expected, new MinMaxFloat(4, 2).Lerp(ratio));
}
