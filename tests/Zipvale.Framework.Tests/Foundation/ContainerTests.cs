/*
 * Tests a dictionary that is stored as a list of records, because a list can hold duplicate keys
 * while a dictionary cannot. Deserializing fills the dictionary from the list, and serializing
 * writes it back; between the two, changes touch the dictionary alone.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Foundation;

public class ContainerTests
{
    [Serializable]
    private class Price : SerializableKeyValuePair<string, int>;

    [Serializable]
    private class Prices : EditableSerializableDictionary<string, int, Price>
    {
        public List<Price> Records => KeyValuePairList;
    }

    private class Shop : DataAsset
    {
        internal Prices Prices = [];
    }

    [Fact]
    public void TheFirstRecordOfAKeyWins()
    {
        Prices prices = [];
        prices.Records.AddRange([new() { Key = "A", Value = 1 }, new() { Key = "B", Value = 2 }, new() { Key = "A" }]);

        prices.OnAfterDeserialize();
        Assert.Equal([new("A", 1), new("B", 2)], prices.ToArray());
        prices["C"] = 3;
        // Still the three old records, as the new key reaches the list only in OnBeforeSerialize.
        Assert.Equal(3, prices.Records.Count);
        Assert.DoesNotContain(new("A", 2), (ICollection<KeyValuePair<string, int>>)prices);
        // Removing a pair goes by the key alone: A holds 1, not 2, and is removed all the same.
        // The Contains check above does compare the value.
        Assert.True(prices.Remove(new KeyValuePair<string, int>("A", 2)));

        prices.OnBeforeSerialize();
        Assert.Equal(["B", "C"], prices.Records.Select(record => record.Key));
        Assert.Equal("""{"B":2, "C":3}""", TavroJson.JSONEncode(prices));
    }

    [Fact]
    public void CopiesOfAnAssetHaveADictionaryOfTheirOwn()
    {
        var shop = DataAsset.Create<Shop>(shop => shop.Prices["A"] = 1);
        var copy = DataAsset.Copy(shop);
        copy.Prices["A"] = 2;

        Assert.Equal([new("A", 1)], shop.Prices.ToArray());
        Assert.Equal([new("A", 2)], copy.Prices.ToArray());
    }
}
