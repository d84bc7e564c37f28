using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameConstants;
using static Zipvale.Game.GameConstants.ShaderRelated;

namespace Zipvale.Game;

/// <summary>Shows a big caption: a train's name and a word such as "upgraded", uncovered from left to right.</summary>
public static class TrainCaption
{
    /// <summary>Suffix of the word atlases and their sprites; empty without a localization service.</summary>
    public static string Language =>
        CoreServices.Get<ILocalizationService>()?.Locale?.ID switch
        {
            null => "",
            CHINESE_LANGUAGE_CODE => LEGACY_CHINESE_LANGUAGE_CODE,
            var id => id,
        };

    /// <summary>Loads the atlas with the words of the current language, or returns null if there is none.</summary>
    public static TavroSpriteAtlasData? LoadWords()
    {
        var name = SPECIAL_TEXT_IMAGE_COMMON_NAME + Language;
        return Resources.Load<TavroSpriteAtlasData>(
            $"{SPRITE_ATLAS_COMMON_PATH}{name}/{name}{TavroSpriteRelated.SPECIAL_TEXT_SPRITE_NAME_SUFFIX}"
        );
    }

    /// <summary>Shows the train's name in `name`, and gives `status` the current language's words, if any.</summary>
    public static void LoadPictures(GameEnums.eTrainIDs train, TavroSprite name, TavroSprite status)
    {
        GenericFunctions.SetTrainNameImage(train, Language, name);
        if (LoadWords().OrNull() is { } words)
        {
            status.AtlasData = words;
        }
    }

    /// <summary>Sets a shader that can clip a picture at its sides.</summary>
    public static void MakeClippable(Material material)
    {
        material.Shader = Shader.Find(CLIP_ALPHA_WORLD_TEXT_PATH)!;
        material.SetFloat(CLIP_ALPHA_POSITION_TOP_VERTICAL, CLIP_ALPHA_POSITION_TOP_VERTICAL_VALUE);
        material.SetFloat(CLIP_ALPHA_POSITION_BOTTOM_VERTICAL, CLIP_ALPHA_POSITION_BOTTOM_VERTICAL_VALUE);
    }

    /// <summary>Shrinks each picture into its box, then moves the name flush right and the word flush left.</summary>
    public static void Fit(Renderer name, BoxCollider nameBox, Renderer status, BoxCollider statusBox)
    {
        using var size = name.Transform.AtFullSize();
        Shrink(name, nameBox);
        Shrink(status, statusBox);
        name.Transform.Position += Vector3.UnitX * MathF.Max(nameBox.Bounds.Max.X - name.Bounds.Max.X, 0);
        status.Transform.Position -= Vector3.UnitX * MathF.Max(status.Bounds.Min.X - statusBox.Bounds.Min.X, 0);

        static void Shrink(Renderer picture, BoxCollider box) =>
            picture.Transform.LocalScale /= MathF.Max(picture.Bounds.Size.X / box.Bounds.Size.X, 1);
    }

    /// <summary>
    /// Uncovers both pictures from left to right: `end`, the right edge of the visible part, moves from `start` to
    /// `endPosition`.
    /// </summary>
    public static Tween Uncover(
        Material name,
        Material status,
        Transform start,
        Transform end,
        Vector3 endPosition,
        float seconds
    )
    {
        end.Position = start.Position;
        SetEdge(CLIP_ALPHA_POSITION_BOTTOM_HORIZONTAL, start);
        SetEdge(CLIP_ALPHA_POSITION_TOP_HORIZONTAL, end);
        return end.MoveTo(endPosition, seconds)
            .SetEase(Ease.Linear)
            .OnUpdate(() => SetEdge(CLIP_ALPHA_POSITION_TOP_HORIZONTAL, end));

        void SetEdge(string property, Transform anchor)
        {
            name.SetFloat(property, anchor.Position.X);
            status.SetFloat(property, anchor.Position.X);
        }
    }
}
