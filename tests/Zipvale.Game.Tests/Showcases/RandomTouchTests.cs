/*
 * Feeds seeded random touches to several showcases and checks that the input system recovers. Each
 * round lets up to four hands press, move and lift independently, then waits, and then requires
 * that no touch is claimed, no button looks pressed and no row is off its centre. At the end each
 * button on the screen must still fire once. A second test loads new scenes while fingers are
 * still down from the one before.
 */
using System.Numerics;
using Zipvale.Content;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Showcases;

/// <summary>
/// What a room full of children does to a screen: taps, holds, drags, flicks and palms, up to four fingers at a time.
/// After every release, nothing stays pressed or in motion, and everything responds again.
/// </summary>
public sealed class RandomTouchTests : WorldTest
{
    private const int Touches = 10_000;
    private const float FrameTime = 1 / 60f;

    /// <summary>
    /// The fixed seed makes a failure repeatable. All hands and rounds draw from this one sequence,
    /// so an added or removed draw changes every touch after it.
    /// </summary>
    private readonly Random _random = new(20);

    public RandomTouchTests()
    {
        GameLayers.Name();
    }

    [Theory]
    [InlineData("Buttons")]
    [InlineData("Carousel")]
    [InlineData("Talk")]
    public void NothingSticks(string showcase)
    {
        Scenes.Load("Showcase/" + showcase);
        Frames(10, FrameTime);
        // The count advances by what a round returns: 250 each, so 40 rounds make 10,000 touches.
        for (var touches = 0; touches < Touches; )
        {
            touches += PlayRound();
            // Three seconds let scrolling and animations end before the rest check.
            Frames(180, FrameTime);
            AssertAtRest();
        }

        Assert.DoesNotContain(Logged, static line => line.StartsWith("Err") || line.StartsWith("Exc"));
        AssertButtonsAnswer();
    }

    [Fact]
    public void AScreenMayCloseUnderTheFinger()
    {
        foreach (var showcase in new[] { "Carousel", "Buttons", "Carousel" })
        {
            Scenes.Load("Showcase/" + showcase);
            Frames(3, FrameTime);
            // On the first pass no finger is down, so this is a lift without a press. On later
            // passes it lifts the fingers that pressed on the previous scene, finger 0 in the
            // middle of a drag.
            FingerUp(700, 560, 0);
            FingerUp(110, 580, 1);
            Frames(3, FrameTime);
            AssertButtonsAnswer();
            FingerDown(640, 560, 0);
            FingerDown(110, 580, 1);
            Frame(FrameTime);
            FingerMove(700, 560, 0);
            Frame(FrameTime);
        }

        Assert.Empty(Logged);
    }

    /// <summary>Plays many touches that overlap at random, and returns their number.</summary>
    private int PlayRound()
    {
        const int Count = 250;

        var hands = new Hand?[4];
        var begun = 0;
        // After the last touch has begun, the loop goes on until all four slots are empty, so a
        // round leaves no finger down.
        while (begun < Count || hands.Any(static hand => hand is not null))
        {
            // A free finger begins a touch with a chance of one in finger * finger * 20 + 4 per
            // frame: 1 in 4, 24, 84 and 184 for fingers 0 to 3. Three or four at once are
            // therefore rare.
            for (var finger = 0; finger < hands.Length; finger++)
            {
                if (hands[finger] is { } hand)
                {
                    // A finished hand frees its slot, which can take a new touch from the next
                    // frame on.
                    hands[finger] = hand.Step(finger) ? hand : null;
                }
                else if (begun < Count && _random.Next(finger * finger * 20 + 4) == 0)
                {
                    hands[finger] = new Hand(_random);
                    begun++;
                }
            }

            // Now and then a frame is late.
            Frame(_random.Next(40) == 0 ? 0.1f : FrameTime);
        }

        return Count;
    }

    private static void AssertAtRest()
    {
        Assert.All(
            TouchManager.Instance.ObjectTouchHandlerMap.Values,
            static handler => Assert.Empty(handler.ClaimedTouches)
        );
        foreach (var button in SpriteButtons())
        {
            Assert.Equal(button.ButtonUpSpriteName, button.GetComponentInChildren<TavroSprite>()!.CurrentSprite);
        }

        foreach (var row in Scenes.FindComponents<ScrollItemController>())
        {
            Assert.False(row.IsScrolling || row.IsItemControllerMoved, row.Name);
            // A row at rest must have its selected container exactly at the centre, not merely
            // have stopped.
            var selected = row.ItemContainers[row.SelectedIndex].Transform.Position;
            Assert.True(MathF.Abs(selected.X - row.CenterPoint.Position.X) < 0.01f, $"{row.Name}: {selected}");
        }
    }

    private static void AssertButtonsAnswer()
    {
        foreach (var button in SpriteButtons())
        {
            var fired = 0;
            button.ButtonFiredResponse += () => fired++;
            var place = CameraManager.Instance.GUICamera!.WorldToScreen(button.Transform.Position);
            if (place.Y < 0)
            {
                // The button is on a panel that has moved off the screen.
                continue;
            }

            // The press needs a frame of its own, or the pressed sprite could not be seen before
            // the lift.
            FingerDown(place.X, place.Y);
            Frame(FrameTime);
            Assert.Equal(button.ButtonDownSpriteName, button.GetComponentInChildren<TavroSprite>()!.CurrentSprite);
            FingerUp(place.X, place.Y);
            Frame(FrameTime);
            Assert.Equal(1, fired);
        }
    }

    private static IEnumerable<UIButton> SpriteButtons() =>
        Scenes.FindComponents<UIButton>().Where(static button => button.ButtonUpSpriteName.Length > 0);

    /// <summary>One touch from its beginning to its end.</summary>
    private sealed class Hand(Random random)
    {
        /// <summary>
        /// A third of the touches stay still, a third drag slowly, and a third flick by up to 90
        /// pixels a frame. The upper bounds of the draws are exclusive, so both directions reach
        /// equally far.
        /// </summary>
        private readonly Vector2 _speed = random.Next(3) switch
        {
            0 => Vector2.Zero,
            1 => new Vector2(random.Next(-12, 13), random.Next(-6, 7)),
            _ => new Vector2(random.Next(-90, 91), random.Next(-40, 41)),
        };

        private Vector2 _place = new(random.Next(Screen.Width), random.Next(Screen.Height));
        /// <summary>
        /// One touch in eight may be held for up to 119 moves, about two seconds; the others make
        /// at most 13.
        /// </summary>
        private int _frames = random.Next(8) == 0 ? random.Next(120) : random.Next(14);
        private bool _isDown;

        /// <summary>Advances the touch by a frame, and returns false once the finger has lifted.</summary>
        public bool Step(int finger)
        {
            if (!_isDown)
            {
                _isDown = true;
                FingerDown(_place.X, _place.Y, finger);
                return true;
            }

            // Fingers may slide out of the window.
            _place += _speed;
            // With _frames at 2, the calls give down, move, move, up. With 0, the touch lifts on
            // the frame after the press. The lift is itself one step beyond the last move.
            if (_frames-- > 0)
            {
                FingerMove(_place.X, _place.Y, finger);
                return true;
            }

            FingerUp(_place.X, _place.Y, finger);
            return false;
        }
    }
}
