/*
 * Checks that this Hashtable keeps its keys in insertion order through removals, re-adding and
 * overwriting. A plain list of keys receives the same changes and serves as the reference.
 */
namespace Zipvale.Framework.Tests.Foundation;

public class HashtableTests
{
    [Theory]
    [InlineData(5)]
    [InlineData(300)]
    public void KeepsTheOrderOfItsKeysThroughChanges(int count)
    {
        var table = new Hashtable();
        var expected = new List<string>();
        for (var i = 0; i < count; i++)
        {
            table.Add($"key {i}", i);
            expected.Add($"key {i}");
        }

        // The loop removes entries while it is still walking Keys, so Keys must tolerate that. Of
        // five keys, 0 and 3 go.
        foreach (var key in table.Keys.Where((_, i) => i % 3 == 0))
        {
            Assert.True(table.Remove(key));
            Assert.False(table.Remove(key));
            expected.Remove(key);
        }

        // A removed key that is set again goes to the end, while overwriting keeps the place. Five
        // keys end up as 1, 2, 4, 0.
        table["key 0"] = "back";
        table["key 1"] = "changed";
        expected.Add("key 0");

        Assert.Equal(expected, table.Select(entry => entry.Key));
        Assert.Equal(expected.Count, table.Count);
        Assert.All(expected, key => Assert.True(table.ContainsKey(key)));
        Assert.Equal("changed", table["key 1"]);
        Assert.Equal(2, table["key 2"]);
        // Reading a missing key gives null, whereas adding an existing one throws.
        Assert.Null(table["key 3"]);
        Assert.Throws<ArgumentException>(() => table.Add("key 0", null));
    }
}
