/*
 * Holds the options of an atlas build as public fields and converts them to and from JSON by
 * reflection. Both directions walk the same fields, so a new public field is stored and copied
 * without further code. Copying goes through the same JSON text, which means that each field's
 * type must survive the round trip.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>How an atlas is to be built.</summary>
[Serializable]
public class TavroSpriteAtlasBuildSettings
{
    public const int DefaultMaxVerticesCount = 2;

    public TavroSpriteShaderType ShaderType = TavroSpriteShaderType.BlendAlpha;
    public Shader? CustomShader;
    public bool FixBilinearFiltering = true;
    public int BilinearFilteringPassCount = 1;
    public float ScaleFactor = 1;
    public TavroSpritePackingAlgorithm PackAlgorithms = TavroSpritePackingAlgorithm.BottomLeftRule;
    public bool DiscardPaddedTransparency = true;
    public bool UsePvrtcExtraPadding;
    public int PvrtcExtraPadding = 9;
    public bool UseDicing;
    public bool NormalizeVertices;
    public int MaxVerticesCount = DefaultMaxVerticesCount;
    public bool DetectIdentical;
    public float ColorTolerance = 0.02f;
    public float AlphaTolerance = 0.05f;
    public bool CanCreateMultipleAtlases = true;
    public TavroSpriteTextureCompression AtlasCompression;
    public bool UseDithering;
    public Color32 DiscardColor = new(255, 0, 255);
    public Color32 DiscardColorTolerance = new(0, 0, 0, 0);
    public bool AutoSyncFiles = true;
    public bool UseDiscardColor;
    public bool UseResolutionInName = true;
    public bool OverlapVertices = true;
    public bool DeleteSourceTextures;
    public bool UseSpriteGroups;
    public bool IsInitialized;

    /// <summary>Writes a member for each field; shaders are written by their names.</summary>
    public static string SerializeToJson(TavroSpriteAtlasBuildSettings settings)
    {
        var json = new JsonObject();
        // GetFields returns public fields only, and constants count as static, so the filter drops
        // DefaultMaxVerticesCount. Field names become the member names: after a rename, older text
        // no longer sets that field.
        foreach (var field in typeof(TavroSpriteAtlasBuildSettings).GetFields().Where(static field => !field.IsStatic))
        {
            var value = field.GetValue(settings);
            // Enums are written as numbers by default, so renumbering one changes the meaning of
            // stored text.
            json[field.Name] = JsonSerializer.SerializeToNode(value is Shader shader ? shader.Name : value);
        }

        return json.ToJsonString();
    }

    /// <summary>Fields that the text lacks stay as they are.</summary>
    public static void DeserializeJson(string json, TavroSpriteAtlasBuildSettings settingsToOverwrite)
    {
        // Text that is not a JSON object throws here, before any field has changed.
        var members = JsonNode.Parse(json)!.AsObject();
        foreach (var field in typeof(TavroSpriteAtlasBuildSettings).GetFields().Where(static field => !field.IsStatic))
        {
            // A member that is present but null still counts as found, so it can clear the custom
            // shader. Members that match no field are ignored.
            if (members.TryGetPropertyValue(field.Name, out var value))
            {
                // Shaders are looked up again by name. A value that does not fit its field's type
                // throws, and the fields set before it keep their new values.
                field.SetValue(
                    settingsToOverwrite,
                    field.FieldType != typeof(Shader) ? value.Deserialize(field.FieldType)
                        : value is null ? null
                        : Shader.Find(value.GetValue<string>())
                );
            }
        }
    }

    /// <summary>
    /// Overwrites every instance field, because the text written from the other settings has a
    /// member for each.
    /// </summary>
    public void CopyFrom(TavroSpriteAtlasBuildSettings other) => DeserializeJson(SerializeToJson(other), this);

    public TavroSpriteAtlasBuildSettings Copy()
    {
        var copy = new TavroSpriteAtlasBuildSettings();
        copy.CopyFrom(this);
        return copy;
    }
}
