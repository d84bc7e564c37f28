using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>
/// What moves on a model, how, and when: one line of the files "Models/Moves" and "Models/Scenery/Moves".
/// </summary>
internal sealed record ModelMove(string Node, string On, float[]? Axis, float Amount, float Every = 1)
{
    private static readonly Dictionary<string, Dictionary<string, ModelMove[]>> s_files = [];

    [JsonPropertyName("move")]
    public string Kind { get; init; } = "";

    public Vector3 Direction => Axis is [var x, var y, var z] ? new Vector3(x, y, z) : Vector3.UnitX;

    /// <summary>All moves that a file defines for a model.</summary>
    public static ModelMove[] Of(string path, string model)
    {
        if (!s_files.TryGetValue(path, out var moves))
        {
            s_files[path] = moves = Read(path);
        }

        return moves.GetValueOrDefault(model, []);
    }

    /// <summary>Returns an empty table if the file is missing or invalid; then nothing moves on the models.</summary>
    private static Dictionary<string, ModelMove[]> Read(string path)
    {
        try
        {
            var text = Resources.Require<TextAsset>(path).Text;
            return JsonSerializer.Deserialize<Dictionary<string, ModelMove[]>>(text, JsonSerializerOptions.Web) ?? [];
        }
        catch (Exception exception) when (exception is JsonException or MissingResourceException)
        {
            Log.Error($"Nothing moves on the models: {exception.Message}");
            return [];
        }
    }
}
