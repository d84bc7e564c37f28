/*
 * Compares two decoders on the same text, which is built once per instance, outside the measured
 * methods. The platform's parser is the baseline, so the other's time is shown as a ratio to it.
 */
using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Zipvale.Framework;

namespace Zipvale.Benchmarks;

/// <summary>Decodes a megabyte of configuration. Our decoder may take up to twice as long as the platform's.</summary>
public class JsonDecoding
{
    private readonly string _json = MakeDocument();

    [Benchmark(Baseline = true)]
    public JsonValueKind Platform()
    {
        // Disposing gives the document's pooled memory back, and that is part of the measured
        // time.
        using var document = JsonDocument.Parse(_json);
        return document.RootElement.ValueKind;
    }

    [Benchmark]
    public object? Zipvale() => TavroJson.JSONDecode(_json);

    private static string MakeDocument()
    {
        const int EventCount = 4000;
        // The fixed seed gives the same numbers in each run, so results can be compared.
        var random = new Random(1);
        var document = new Hashtable { ["Version"] = "1.0" };
        for (var i = 0; i < EventCount; i++)
        {
            // Mixes escapes, null, booleans, nested arrays, whole numbers and fractions, so that
            // no single kind of value decides the result.
            document[$"Event {i}"] = new Hashtable
            {
                ["Enabled"] = i % 3 > 0,
                ["Title"] = $"Round {i}\nof the \"great\" race",
                ["Locale"] = null,
                ["Countries"] = new[] { "NL", "DE", "BR" },
                ["Weight"] = random.Next(1000),
                ["Stops"] = new[]
                {
                    new Hashtable { ["At"] = random.NextDouble(), ["Coins"] = 12 },
                    new Hashtable { ["At"] = random.Next(1000) / 1000.0, ["Coins"] = 8 },
                },
            };
        }

        return document.ToJson() ?? "";
    }
}
