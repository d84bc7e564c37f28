using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Creatives of one kind, of which one is picked by weight.</summary>
public sealed class ConfigURIs
{
    public CreativeInfo[] Creatives { get; private init; } = [];

    /// <summary>The URI of the creative that was picked last; null before the first pick.</summary>
    public string? WeightSelectedURI { get; private set; }

    public static ConfigURIs FromArrayList(ArrayList list) =>
        new()
        {
            Creatives =
            [
                .. list.OfType<Hashtable>()
                    .Select(static item => new CreativeInfo
                    {
                        URI = item.GetText("URI"),
                        Weight = item.GetValue("Weight", 100),
                    }),
            ],
        };

    public void CalculateWeightedCreative() => WeightSelectedURI = GetRandomWeightedIndex()?.URI ?? WeightSelectedURI;

    /// <summary>Returns a creative at random, by weight; returns null if none has any weight.</summary>
    public CreativeInfo? GetRandomWeightedIndex()
    {
        var total = Creatives.Sum(static creative => creative.Weight);
        var (target, sum) = (Dice.Value * total, 0f);
        return total > 0 ? Array.Find(Creatives, creative => (sum += creative.Weight) >= target) : null;
    }

    public sealed class CreativeInfo
    {
        public string URI { get; set; } = "";
        public float Weight { get; init; }
    }
}
