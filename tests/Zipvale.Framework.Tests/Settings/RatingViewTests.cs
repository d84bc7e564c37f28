/*
 * Checks that the rating view silences the voices while it is open and gives them back when it is
 * left, and that its message and stars look right. The tests register a scene named "Note", walk
 * the flow to it with Go, and read the two pause flags through VoicesRest. RatingScene builds the
 * usual view, and UnfocusedScene one that loses the window's focus while it loads.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Flow;

namespace Zipvale.Framework.Tests.Settings;

public sealed class RatingViewTests : FlowTest
{
    private static readonly Vector3 s_withoutStars = new(0, 40, 0);

    public RatingViewTests() => Scenes.Register("Note", static () => new RatingScene());

    /// <summary>
    /// Sound-effect voices first, voiceovers second; the tuples in the tests keep this order.
    /// </summary>
    private static (bool, bool) VoicesRest => (AudioManager.Instance.IsVOSFXPaused, VoiceoverManager.Instance.IsPaused);

    /// <summary>
    /// With voices on, both are paused while the view is open; with voices off, neither is. Both
    /// flags must be clear afterwards, whether the view closes to HOME or the flow goes on to LIST.
    /// </summary>
    [Theory]
    [InlineData(true, "CLOSE", "HOME")]
    [InlineData(false, "CLOSE", "HOME")]
    [InlineData(true, "LIST", "LIST")]
    public void VoicesThatAreOnRestWhileItIsOpen(bool areOn, string action, string next)
    {
        AudioManager.Instance.EnableVO(areOn);

        Go("HOME", "NOTE");
        Assert.Equal((areOn, areOn), VoicesRest);

        Flow.TriggerAction(action);
        // Gives the flow time to finish leaving the view before the stack is read.
        Frames(6);
        Assert.Equal((" < " + next, (false, false)), (Stack, VoicesRest));
    }

    /// <summary>
    /// Just one of the two is paused beforehand. Opening and closing the view must bring back that
    /// same mixture, for example (true, false), and not resume both.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void VoicesThatWerePausedBeforeStayPaused(bool isLinePaused, bool areVoiceoversPaused)
    {
        if (isLinePaused)
        {
            AudioManager.Instance.PauseVOSFX();
        }

        if (areVoiceoversPaused)
        {
            VoiceoverManager.Instance.Pause();
        }

        Go("HOME", "NOTE", "CLOSE");
        Assert.Equal((isLinePaused, areVoiceoversPaused), VoicesRest);
    }

    [Fact]
    public void VoicesContinueAfterItEvenIfTheWindowHadNoFocusWhenItOpened()
    {
        Assert.False(VoiceoverManager.Instance.IsPaused);
        // Takes the place of the scene that the constructor registered under this name.
        Scenes.Register("Note", static () => new UnfocusedScene());
        Go("HOME", "NOTE");
        // The focus returns while the view is still open, and this must not resume the voiceovers.
        // Only closing the view does.
        Application.SetFocus(true);
        Frames(2);
        Assert.True(VoiceoverManager.Instance.IsPaused);

        Flow.TriggerAction("CLOSE");
        Frames(6);
        Assert.Equal((false, false), VoicesRest);
    }

    [Fact]
    public void TheMessageTakesThePlaceOfTheStars()
    {
        Go("HOME", "NOTE");

        var view = (RateThisAppView)Flow.CurrentView!;
        Assert.Equal((false, s_withoutStars), (view.StarsContainer!.IsActive, view.Message!.Transform.LocalPosition));
    }

    [Fact]
    public void StarsBeginHiddenAndTakeTheirColourAtOnce()
    {
        var star = new SceneObject("Stars", typeof(RectTransform)).AddComponent<TUIImage>();
        // The component hides its own object as it is added, which the assertion below checks.
        var stars = star.AddComponent<RateThisAppPromptStars>(stars => stars._images = [star]);
        var gold = new Color32(255, 200, 0, 128);
        Assert.False(stars.SceneObject.IsActive);

        stars.SceneObject.SetActive(true);
        stars.Style = new TUIStyleResource { PrimaryColor = gold };
        // Taking the style away must not take the colour away: the tint stays gold, with its alpha
        // of 128.
        stars.Style = null;

        Assert.Equal((true, gold), (stars.SceneObject.IsActive, (Color32)star.Tint));
    }

    private sealed class RatingScene : SceneRecipe
    {
        protected override void Build()
        {
            // NewPosition is where the message should go when the stars are absent; the test
            // compares the message's place with the same constant.
            var view = new SceneObject("Note").AddComponent<RateThisAppView>();
            (view.Message, view.NewPosition) = (new SceneObject("Message", view.Transform), s_withoutStars);
            view.StarsContainer = new SceneObject("Stars", view.Transform);
        }
    }

    private sealed class UnfocusedScene : SceneRecipe
    {
        protected override void Build() => new SceneObject("Note").AddComponent<UnfocusedView>();
    }

    private sealed class UnfocusedView : RateThisAppView
    {
        public override void OnViewLoaded(Dictionary<string, object?>? parameters)
        {
            // The base loads first, so the focus is lost only after the view has done its own work
            // on opening.
            base.OnViewLoaded(parameters);
            Application.SetFocus(false);
        }
    }
}
