using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Canvases;

/// <summary>
/// Rectangles, pictures, texts and layouts for canvases. Whatever is added fills its parent until <see cref="At"/> or a
/// layout places it. Texts are given as keys of the string tables; a text that is no such key is shown unchanged.
/// </summary>
internal static class CanvasParts
{
    public static RectTransform AddRect(this RectTransform parent, string name)
    {
        var rect = (RectTransform)
            new SceneObject(name, parent, typeof(RectTransform)) { Layer = parent.SceneObject.Layer }.Transform;
        return rect.Inset(default);
    }

    /// <summary>
    /// Sets a part's size, and the offset of its pivot (by default its centre) from an anchor in the parent.
    /// </summary>
    public static T At<T>(
        this T part,
        float x,
        float y,
        float width,
        float height,
        TextAnchor from = TextAnchor.MiddleCenter
    )
        where T : Component
    {
        var rect = (RectTransform)part.Transform;
        var anchor = new Vector2((int)from % 3 / 2f, 1 - (int)from / 3 / 2f);
        rect.SetAnchors(anchor, anchor);
        (rect.AnchoredPosition, rect.Size) = (new Vector2(x, y), new Vector2(width, height));
        return part;
    }

    /// <summary>Stretches a part over its parent, with a margin.</summary>
    public static T Inset<T>(this T part, Insets rim)
        where T : Component => part.Between(Vector2.Zero, Vector2.One, rim);

    /// <summary>Stretches a part between two anchors (normalised coordinates in the parent), with a margin.</summary>
    public static T Between<T>(this T part, Vector2 min, Vector2 max, Insets rim = default)
        where T : Component
    {
        var rect = (RectTransform)part.Transform;
        rect.SetAnchors(min, max);
        rect.SetOffsets(new Vector2(rim.Left, rim.Bottom), -new Vector2(rim.Right, rim.Top));
        return part;
    }

    /// <summary>Sets the preferred size in a row or column; -1 takes the size of the content.</summary>
    public static T Sized<T>(this T part, float width = -1, float height = -1)
        where T : Component
    {
        var element = part.SceneObject.GetOrAddComponent<TUILayoutElement>();
        (element.PreferredWidth, element.PreferredHeight, element.LeastHeight) = (width, height, height);
        return part;
    }

    /// <summary>Excludes a part from its parent's layout.</summary>
    public static T OutsideLayout<T>(this T part)
        where T : Component
    {
        part.SceneObject.GetOrAddComponent<TUILayoutElement>().IsIgnored = true;
        return part;
    }

    /// <summary>Children go below each other, each as wide as the column.</summary>
    public static RectTransform AsColumn(this RectTransform rect, float spacing = 0, Insets padding = default)
    {
        rect.AddComponent<ColumnLayout>(column => (column.Spacing, column.Padding) = (spacing, padding));
        return rect;
    }

    /// <summary>Children go side by side and share the width that is left.</summary>
    public static RectTransform AsRow(this RectTransform rect, float spacing = 0, Insets padding = default)
    {
        rect.AddComponent<RowLayout>(row =>
            (row.Spacing, row.Padding, row.ExpandsWidth, row.ChildAlignment) = (
                spacing,
                padding,
                true,
                TextAnchor.MiddleCenter
            )
        );
        return rect;
    }

    /// <summary>Children go into centred cells. If `columns` is 0, each row holds as many as fit.</summary>
    public static RectTransform AsGrid(this RectTransform rect, Vector2 cell, Vector2 spacing, int columns = 0)
    {
        rect.AddComponent<GridLayout>(grid =>
            (grid.CellSize, grid.Spacing, grid.ColumnCount, grid.ChildAlignment) = (
                cell,
                spacing,
                columns,
                TextAnchor.UpperCenter
            )
        );
        return rect;
    }

    /// <summary>A plain area that receives touches, even when it is transparent.</summary>
    public static TUIImage AddFill(this RectTransform parent, string name, Color color) =>
        parent.AddRect(name).AddComponent<TUIImage>(image => image.Color = color);

    /// <summary>Covers the parent with a rectangle that has round corners.</summary>
    /// <param name="drop">How far it is moved down.</param>
    public static TUIImage AddPlate(
        this RectTransform parent,
        Color color,
        float radius,
        float inset = 0,
        float drop = 0
    )
    {
        var rim = inset - Paper.MarginOf(radius);
        return parent.AddImage("Plate", Paper.Plate(radius), color).Inset(new Insets(rim, rim + drop, rim, rim - drop));
    }

    /// <summary>Covers the parent with a sunken field, such as one for typed text.</summary>
    public static TUIImage AddField(this RectTransform parent, float radius = 20)
    {
        parent.AddPlate(Paper.Edge, radius);
        return parent.AddPlate(Paper.Ground, radius - 2, inset: 2);
    }

    /// <summary>Adds an icon in the middle of the parent; for the names see <see cref="Paper.Icon"/>.</summary>
    public static TUIImage AddIcon(this RectTransform parent, string name, float size, Color color) =>
        parent.AddImage(name, Paper.Icon(name), color).At(0, 0, size, size);

    /// <summary>Adds a picture from its own file, such as "Characters/Voren", and keeps its aspect ratio.</summary>
    public static TUIImage AddPicture(this RectTransform parent, string path)
    {
        var picture = parent.AddImage(
            Path.GetFileName(path),
            new Sprite(Resources.Require<Texture2D>("Textures/" + path)),
            Color.White
        );
        picture.PreservesAspect = true;
        return picture;
    }

    /// <summary>Returns a picture of an atlas, such as "Buttons", as a sprite for canvases.</summary>
    public static Sprite AtlasSprite(string atlasName, string name)
    {
        var atlas = ScreenParts.Atlas(atlasName);
        var picture = atlas.GetCurrentResolutionSpriteDataByIndex(atlas.Sprites.IndexOf(name));
        var page = Resources.Require<Material>(picture.Material).MainTexture!;
        var pixels = new Vector2(page.Width, page.Height);
        var (from, to) = (picture.Uvs.Aggregate(Vector2.Min) * pixels, picture.Uvs.Aggregate(Vector2.Max) * pixels);
        return new Sprite(page, Rect.FromMinMax(from, to), new Vector2(0.5f));
    }

    public static TUIImage AddImage(this RectTransform parent, string name, Sprite? sprite, Color color) =>
        parent
            .AddRect(name)
            .AddComponent<TUIImage>(image =>
                (image.Sprite, image.Color, image.IsRaycastTarget) = (sprite, color, false)
            );

    /// <param name="font">A font of <see cref="Paper"/>, or a copy changed by `with`.</param>
    public static TUIText AddText(
        this RectTransform parent,
        string name,
        string key,
        FontData font,
        Color? color = null
    ) =>
        parent
            .AddRect(name)
            .AddComponent<TUIText>(text =>
            {
                (text._localizationKey, text.Text, text.FontData) = (key, key, font);
                (text.Color, text.LinkColor, text.IsRaycastTarget) = (color ?? Paper.Ink, Paper.Blue, false);
            });

    /// <summary>Running text with pictures between its lines; set its <see cref="TUITextContent.Value"/>.</summary>
    public static TUITextContent AddTextContent(
        this RectTransform parent,
        string name,
        TextAnchor alignment = TextAnchor.UpperLeft
    )
    {
        var holder = parent.AddRect(name).AsColumn();
        var pools = holder.AddRect("Pools").OutsideLayout();
        var images = pools.AddComponent<TUIImagePool>();
        var texts = pools.AddComponent<TUITextPool>(static pool => pool._color = Paper.Ink);
        return holder
            .AddRect("Lines")
            .AsColumn()
            .AddComponent<TUITextContent>(content =>
            {
                (content._imagePool, content._textPool) = (images, texts);
                (content._fontData, content._textAlignment) = (Paper.Running, alignment);
            });
    }
}
