/*
 * Tests how EliteUIPanel slides between its shown place and a hidden one 300 units to the right,
 * and how it enables its button and reports finished motions. The constructor builds one panel
 * with one button and records each completion callback in _reports, where true stands for hidden.
 * The tests then mix animated calls, which need frames to finish, with calls of duration 0, which
 * finish before they return. Further tests copy the panel in mid-motion or press the button
 * directly.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.EliteUIPanel;

namespace Zipvale.Game.Tests;

public sealed class SlidingPanelTests : GameTest
{
    private readonly EliteUIPanel _panel;
    private readonly EliteUIButton _button;
    private readonly List<bool> _reports = [];

    public SlidingPanelTests()
    {
        _panel = ScreenParts.AddSlidingPanel(new SceneObject("Screen").Transform, "Panel", 0, 0, new Vector2(300, 0));
        _button = ScreenParts.AddButton(_panel.Transform, "Confirm", 0, 0);
        _panel.Carrying(_button).OnCompleteCallback = (isHidden, _) => _reports.Add(isHidden);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ButtonsWorkOnceThePanelStandsUnlessAllowedEarlier(bool whileMovingIn)
    {
        _panel._enableButtonsWhileMovingIn = whileMovingIn;
        _panel.Show(playSFX: false, triggerCallback: true);
        // No frame has passed, so Show has to begin at the hidden place, and the button may only
        // work if that was allowed.
        Assert.Equal((300, whileMovingIn), (_panel.Transform.LocalPosition.X, _button.IsEnabled));

        Frames(4);
        Assert.Equal((0, true), (_panel.Transform.LocalPosition.X, _button.IsEnabled));
        // A report of true comes before the false of this Show, although the test has not called
        // Hide yet.
        Assert.Equal([true, false], _reports);

        _panel.Hide(playSFX: false, triggerCallback: false);
        Assert.False(_button.IsEnabled);
        // The interrupted Hide asked for no callback, and finishing it early with one allowed must
        // not add a report, so the count stays at 2.
        _panel.CompleteAnimation(triggerCallback: true);
        Assert.Equal((ePanelStatus.HIDDEN, 0, 2), (_panel.CurrentStatus, _panel.AnimationDuration, _reports.Count));
    }

    [Fact]
    public void AnInterruptedMotionNeverReportsAndOnlyAJumpRepeatsItself()
    {
        _panel.Show(0, playSFX: false, triggerCallback: false);
        // Drops what was reported so far, so that the lists below hold only the motions of this
        // test.
        _reports.Clear();
        _panel.Hide(playSFX: false, triggerCallback: true);
        Frame();
        _panel.Show(playSFX: false, triggerCallback: true);
        // The way back starts from where the Hide had got to, without a jump to either end.
        Assert.InRange(_panel.Transform.LocalPosition.X, 1, 299);
        Frames(10);
        // The panel is already shown, so this animated call must not report again. The list still
        // holds the single false of the Show before it.
        _panel.Show(playSFX: false, triggerCallback: true);
        Assert.Equal([false], _reports);

        _panel.Show(0, playSFX: false, triggerCallback: true);
        Assert.Equal([false, false], _reports);
    }

    [Fact]
    public void TheCallbackOfAJumpMayTurnThePanelBackAtOnce()
    {
        _panel._enableButtonsWhileMovingIn = true;
        // The callback turns the panel round without a callback of its own, or the two jumps would
        // call each other without end.
        _panel.OnCompleteCallback = static (isHidden, panel) => Jump(panel, !isHidden, triggerCallback: false);
        Jump(_panel, isHidden: true, triggerCallback: true);
        // The inner jump happens while the outer one is still finishing. The outer call must not
        // write its own state over it afterwards, so a jump to hidden ends with the panel shown.
        Assert.Equal((ePanelStatus.SHOWN, true), (_panel.CurrentStatus, _button.IsEnabled));
        Jump(_panel, isHidden: false, triggerCallback: true);
        Assert.Equal((ePanelStatus.HIDDEN, false), (_panel.CurrentStatus, _button.IsEnabled));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACopyEndsTheMotionOfItsOriginalAndKnowsBothPlaces(bool isHidden)
    {
        (_panel._hideOnStart, _panel._animationDuration) = (false, 1);
        Jump(_panel, !isHidden, triggerCallback: false);
        if (isHidden)
        {
            _panel.Hide(playSFX: false, triggerCallback: false);
        }
        else
        {
            _panel.Show(playSFX: false, triggerCallback: false);
        }

        Frame();
        // The motion lasts 1 and has had a single frame, so the original is between its two places
        // when it is copied. The copy has to stand at the end of that motion.
        var copy = SceneObject.Copy(_panel, _panel.Transform.Parent);
        Frame();
        Assert.Equal((isHidden, isHidden ? 300 : 0), (copy.IsHiddenOrHiding, copy.Transform.LocalPosition.X));
        // Jumping the other way shows that the copy kept both places and did not take the halfway
        // point for one of them.
        Jump(copy, !isHidden, triggerCallback: false);
        Assert.Equal(isHidden ? 0 : 300, copy.Transform.LocalPosition.X);
    }

    [Fact]
    public void TheCopyOfAHiddenPanelCanBeShownInAnotherPlace()
    {
        Jump(_panel, isHidden: true, triggerCallback: false);
        var copy = SceneObject.Copy(_panel, _panel.Transform.Parent);
        // The copy is moved before its next frame, while it is hidden. Show must bring it to this
        // place, not to the one the original had.
        copy.Transform.LocalPosition = new Vector3(0, 100, 0);
        Frame();
        copy.Show(playSFX: false, triggerCallback: false);
        Frames(4);
        Assert.Equal((new Vector3(0, 100, 0), true), (copy.Transform.LocalPosition, copy._uiButtons[0].IsEnabled));
    }

    [Theory]
    [InlineData(true, 0.5f)]
    [InlineData(false, 1)]
    public void OnlyAnEnabledButtonShrinksUnderTheFinger(bool isEnabled, float scale)
    {
        _panel.Show(0, playSFX: false, triggerCallback: false);
        (_button._customButtonDownScale, _button._buttonDownLocalScale) = (true, new Vector3(0.5f));
        Frame();
        _button.SetEnabled(isEnabled);

        Assert.Equal(isEnabled, _button.OnButtonDown());
        Assert.Equal(scale, _button.Transform.LocalScale.X);
        // Firing is called for the disabled button too and must leave its size at 1.
        _button.OnButtonFire();
        Assert.Equal(1, _button.Transform.LocalScale.X);
    }

    [Fact]
    public void AButtonThatPopsInAndIsDisabledByItsPressKeepsItsSize()
    {
        (_button._customButtonDownScale, _button._buttonDownLocalScale) = (true, new Vector3(0.5f));
        _button._buttonDownAdditionalVisual = new SceneObject("Glow", _button.Transform);
        // Firing hides the panel, which disables the button in the middle of its own press. Size
        // and glow must still be restored.
        _button.ButtonFiredResponse += () => _panel.Hide(0, playSFX: false, triggerCallback: false);
        // The first frame sees the button at size zero, as when it pops in. Its normal size must
        // not be fixed then, or a press would make it vanish.
        _button.Transform.LocalScale = Vector3.Zero;
        Frame();
        _button.Transform.LocalScale = Vector3.One;
        _panel.Show(0, playSFX: false, triggerCallback: false);

        _button.OnButtonDown();
        // A second press without a release must not take 0.5 for the normal size, or firing would
        // leave the button small.
        _button.OnButtonDown();
        Assert.Equal((0.5f, true), (_button.Transform.LocalScale.X, _button._buttonDownAdditionalVisual.IsActive));
        _button.OnButtonFire();
        Assert.Equal((1, false), (_button.Transform.LocalScale.X, _button._buttonDownAdditionalVisual.IsActive));

        // A press that ends at once, and one during which the button grows.
        _panel.Show(0, playSFX: false, triggerCallback: false);
        _button.ButtonDownResponse += _button.CancelButton;
        _button.OnButtonDown();
        Assert.Equal((1, false), (_button.Transform.LocalScale.X, _button._buttonDownAdditionalVisual.IsActive));
        _button.ButtonDownResponse -= _button.CancelButton;
        _button.OnButtonDown();
        // The button grows to 2 while it is held down. Cancelling must keep that size instead of
        // restoring the 1 from before the press.
        _button.Transform.LocalScale = new Vector3(2);
        _button.OnButtonCancel();
        Assert.Equal(2, _button.Transform.LocalScale.X);
    }

    /// <summary>
    /// Moves the panel with duration 0, so its new state can be asserted without a frame in
    /// between.
    /// </summary>
    private static void Jump(EliteUIPanel panel, bool isHidden, bool triggerCallback)
    {
        if (isHidden)
        {
            panel.Hide(0, playSFX: false, triggerCallback);
        }
        else
        {
            panel.Show(0, playSFX: false, triggerCallback);
        }
    }
}
