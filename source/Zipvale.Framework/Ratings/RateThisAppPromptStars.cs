using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A row of stars in the style's colour. It hides itself when it is created.</summary>
public sealed class RateThisAppPromptStars : Component, ITUIStylable
{
    internal List<TUIImage> _images = [];

    public TUIStyleResource? Style
    {
        get;
        set
        {
            field = value;
            if (value != null)
            {
                _images.ForEach(image => image.CrossFade(value.PrimaryColor, 0));
            }
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SceneObject.SetActive(false);
    }
}
