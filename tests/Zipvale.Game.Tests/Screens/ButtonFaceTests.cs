/*
 * Checks that a touch on the visible picture of a button reaches that button and not a neighbour
 * or nothing. A test brings up a screen, lets it settle and calls LookAtButtons, which lays a grid
 * of fingers over each usable button and asks TouchManager what lies under them. Wrong takers are
 * gathered in _faults and the buttons counted in _buttonsSeen, and AssertWholeFaces judges both at
 * the end. Looks at several screens add up within one test.
 */
using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game.Tests.Races;

namespace Zipvale.Game.Tests.Screens;

/// <summary>Tests which object receives a touch on the picture of a button.</summary>
public sealed class ButtonFaceTests : HudTest
{
    /// <summary>
    /// Faults are collected instead of asserted at once, so one failing run lists them together.
    /// </summary>
    private readonly List<string> _faults = [];
    private int _buttonsSeen;

    [Theory]
    [InlineData("Race", 1024)]
    [InlineData("RaceForTwo", 1365)]
    public void ButtonsOfARaceAnswerOverTheirWholeFace(string showcase, int width)
    {
        Screen.Resize(width, 768);
        StartShowcase(showcase);
        ZVLUserPreferences.SwitchPlayerSideEnabled = showcase == "Race";
        WaitForRacing();
        MakeBoostReady(Hud.PlayerOneRaceUI);
        MakeBoostReady(Hud.PlayerTwoRaceUI);
        LookAtButtons();
        Pause();
        LookAtButtons();
        // The count covers both looks, so a button that is visible before and during the pause
        // counts twice.
        AssertWholeFaces(ofButtons: 6);
    }

    [Fact]
    public void ButtonsOfTheMenusAnswerOverTheirWholeFace()
    {
        // The narrowest screen is the most crowded one.
        Screen.Resize(1024, 768);
        StartGame();
        WaitForView("MAIN_MENU");
        Play(3);
        LookAtButtons();
        Tap("TwoPlayers");
        WaitForView("TWO_PLAYER_SELECTION");
        Play(4);
        LookAtButtons();
        Tap("Red/Confirm");
        Tap("Violet/Confirm");
        WaitForView("TRACK_SELECTION");
        Play(4);
        LookAtButtons();
        AssertWholeFaces(ofButtons: 14);
    }

    [Fact]
    public void TheCheckmarkBesideTheCogsAnswersOverItsWholeFace()
    {
        Screen.Resize(1365, 768);
        StartShowcase("Payoff");
        WaitForView("CARD_EVOLUTION");
        Play(12);
        Tap("RowBoost");
        Play(1);
        LookAtButtons();
        AssertWholeFaces(ofButtons: 4);
    }

    private void AssertWholeFaces(int ofButtons)
    {
        // Without this lower limit, a screen on which no button was found would pass with an empty
        // list of faults.
        Assert.True(_buttonsSeen >= ofButtons, $"Only {_buttonsSeen} buttons were seen.");
        Assert.True(_faults.Count == 0, string.Join('\n', _faults));
    }

    private void LookAtButtons()
    {
        const int Side = 9;
        var touches = TouchManager.Instance;
        // The touches are delivered to no object: they only record what lies beneath them.
        touches.AddToAllowableTouches(new TouchHandler());
        // The grid needs up to 81 fingers at the same time, one for each value of i.
        touches.MaxTouchesCount = Side * Side;
        foreach (var button in Scenes.FindComponents<UIButton>())
        {
            if (!button.SceneObject.IsActive || !button.IsEnabled || FaceOf(button) is not { } face)
            {
                continue;
            }

            _buttonsSeen++;
            for (var i = 0; i < Side * Side; i++)
            {
                // Turns the index into a point from -1 to 1 on both axes: 0 gives (-1, -1), 40
                // gives the centre (0, 0) and 80 gives (1, 1).
                var way = new Vector2(i % Side, i / Side) / (Side - 1) * 2 - Vector2.One;
                // Keeps the points inside the ellipse that fits the picture. The corners, at
                // length 1.41, drop out because a round button has no face there.
                if (way.Length() <= 1)
                {
                    // The outermost rim is left out, because touch areas may meet there.
                    var point = face.Center + way * 0.93f * new Vector2(face.Width, face.Height) / 2;
                    FingerDown(point.X, point.Y, i);
                }
            }

            // A frame of zero length delivers the touches without moving any animation on.
            Frame(0);
            foreach (var touch in Input.Touches)
            {
                var taker = touches
                    .GetRaycastHitsList(touch.Id)
                    .Select(static hit => hit.ColliderTransform.SceneObject)
                    .FirstOrDefault(TakesTouches);
                // Another object may take the touch only if it stands in front of the button. With
                // no taker at all, IsInFront is false and the fault names "nobody".
                if (taker != button.SceneObject && !IsInFront(taker, button))
                {
                    _faults.Add(
                        $"{CurrentViewKey}: {taker?.Name ?? "nobody"} takes {touch.Position} from {button.Name}"
                    );
                }
            }

            // The fingers are lifted before the next button, which uses the same numbers again.
            for (var i = 0; i < Side * Side; i++)
            {
                FingerCancel(0, 0, i);
            }

            Frame(0);
            Frame(0);
        }

        touches.ClearAllowableTouches();
    }

    /// <summary>
    /// An object without a UIButton passes the second condition, because null does not match the
    /// pattern. A disabled button lets the touch through to what lies below.
    /// </summary>
    private static bool TakesTouches(SceneObject target) =>
        TouchManager.Instance.ObjectTouchHandlerMap[target] is { IsEnabled: true, SwallowsTouches: true }
        && target.GetComponent<UIButton>().OrNull() is not { IsEnabled: false };

    /// <summary>
    /// A smaller Z is nearer to the viewer.
    /// </summary>
    private static bool IsInFront(SceneObject? taker, UIButton button) =>
        taker != null && taker.Transform.Position.Z < button.Transform.Position.Z;

    /// <summary>Returns the area of a button's picture in pixels, or null if it is off the screen.</summary>
    private static Rect? FaceOf(UIButton button)
    {
        if (button.Sprite.OrNull()?.MeshRenderer.OrNull()?.Bounds is not { } picture)
        {
            return null;
        }

        var camera = CameraManager.Instance.GUICamera!;
        var (min, max) = (camera.WorldToScreen(picture.Min).XY(), camera.WorldToScreen(picture.Max).XY());
        var face = new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y);
        // Only the centre has to be on the screen, so a button that is partly cut off is still
        // examined.
        return new Rect(0, 0, Screen.Width, Screen.Height).Contains(face.Center) ? face : null;
    }
}
