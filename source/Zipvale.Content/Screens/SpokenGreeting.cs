using System.Collections;
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Screens;

/// <summary>Says a line aloud, and shows it in the language of the game for as long as it takes to read.</summary>
internal sealed class SpokenGreeting : Component
{
    internal string _line = "";
    internal SceneObject _bubble = null!;

    private const float Seconds = 4;

    public static SpokenGreeting Add(Transform parent, string line, string text, float x, float y)
    {
        var place = ScreenParts.AddGroup(parent, "Greeting", x, y, 10);
        var bubble = ScreenParts.AddSprite(place, "Panels", "Bubble");
        var words = ScreenParts.AddText(bubble.Transform, text, 0, 10, 36, 286);
        words.IsMultiline = true;
        words.GetComponent<BoxCollider>()!.Size = new Vector3(286, 84, 0);
        var letters = words.GetComponent<TextMesh>()!;
        (letters.Color, letters.OutlineWidth, letters.ShadowColor) = (Color.FromHex("3A1230"), 0, Color.Clear);
        bubble.SceneObject.SetActive(false);
        return place.AddComponent<SpokenGreeting>(greeting =>
            (greeting._line, greeting._bubble) = (line, bubble.SceneObject)
        );
    }

    /// <summary>Not again to somebody who only was away for a moment.</summary>
    public void Say()
    {
        if (CustomVOController.IsTimerReady(_line))
        {
            CustomVOController.PlayVoiceOver(_line, timerDelay: CustomVOController.DEFAULT_VO_WAIT_TIME);
            StartRoutine(ShowWords());
        }
    }

    private IEnumerator ShowWords()
    {
        // Never quite nothing, or the words could not be measured.
        _bubble.Transform.LocalScale = new Vector3(0.1f);
        _bubble.SetActive(true);
        _bubble.Transform.ScaleTo(1, 0.35f).SetEase(Ease.OutBack);
        yield return new WaitForSeconds(Seconds);
        _bubble.Transform.ScaleTo(0.1f, 0.25f).SetEase(Ease.InBack);
        yield return new WaitForSeconds(0.25f);
        _bubble.SetActive(false);
    }
}
