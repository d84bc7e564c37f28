/*
 * Drives canvas controls with scripted pointer and key input and checks their events, their looks
 * and the effects attached to them. Act plays a script of comma-separated steps, in which a third
 * number names a second finger, and Frames lets tints and animations run on. Controls are placed
 * by their lower left corner and are 100 wide and high by default, so a tap at 50 50 hits the
 * first one. The constructor supplies the event system that each test needs.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class TUIControlTests : CanvasTest
{
    private readonly TUIEventSystem _events;

    public TUIControlTests() => _events = new SceneObject("Events").AddComponent<TUIEventSystem>();

    /// <summary>
    /// A finger may stray 9 pixels and still tap, but 10 make a drag, and coming back does not undo
    /// it. The step from 97 to 103 is short enough, yet it ends outside the control. Two fingers on
    /// one control give a single release, and a finger resting elsewhere does not block a tap.
    /// Enter does nothing until the Down key has selected the control.
    /// </summary>
    [Theory]
    [InlineData("tap 50 50", 1)]
    [InlineData("down 50 50, move 59 50, up 59 50", 1)]
    [InlineData("down 50 50, up 60 50", 0)]
    [InlineData("down 50 50, move 80 50, move 50 50, up 50 50", 0)]
    [InlineData("down 97 50, up 103 50", 0)]
    [InlineData("down 50 50, cancel 50 50", 0)]
    [InlineData("down 50 50, down 60 60 1, up 50 50, up 60 60 1", 1)]
    [InlineData("down 900 600 1, tap 50 50", 1)]
    [InlineData("hover 50 50, press 50 50, release 50 50, press 50 50, release 50 50", 2)]
    [InlineData("key Down, key Enter, key Space", 2)]
    [InlineData("key Enter", 0)]
    public void ButtonsAndTogglesReleaseOnceForEachTapAndNeverAfterADrag(string script, int expected)
    {
        foreach (var make in new Func<Selectable>[] { () => Control<TUIButton>(), () => Control<TUIToggle>() })
        {
            var (control, releases) = (make(), 0);
            ((ITUIButton)control).Released += _ => releases++;
            Act(script);
            Assert.Equal(expected, releases);

            // Some scripts leave finger 1 down or the control selected. Lifting that finger and
            // tapping an empty place clears both, so the control has to come back to its normal
            // state.
            Act("up 0 0 1, tap 900 600");
            Frames(2);
            Assert.Equal(ControlState.Normal, control.State);
            // The next control takes the same place, so this one must be gone first.
            EngineObject.DestroyNow(control.SceneObject);
        }
    }

    /// <summary>
    /// Each pair ends the press in another way: lifting, sliding off, dragging too far, cancelling,
    /// or releasing the mouse. Sliding to 300 ends it while the finger is still down.
    /// </summary>
    [Theory]
    [InlineData("down 50 50", "up 50 50")]
    [InlineData("down 50 50", "move 300 50")]
    [InlineData("down 50 50", "move 80 50, up 80 50")]
    [InlineData("down 50 50", "cancel 50 50")]
    [InlineData("hover 50 50, press 50 50", "release 50 50")]
    public void APressedPictureLastsAsLongAsThePress(string press, string end)
    {
        var (resting, pressed) = (new Sprite(new Texture2D(1, 1)), new Texture2D(1, 1));
        var image = Box().AddComponent<TUIImage>(image => image.Sprite = resting);
        image.AddComponent<TUIButton>();
        image.AddComponent<PressedImageButtonEffect>(effect =>
            (effect._image, effect._pressedImage) = (image, pressed)
        );

        Act(press);
        // Only the texture can be compared here, because the effect is given a texture and makes
        // the sprite itself. Afterwards the very same resting sprite must be back.
        Assert.Same(pressed, image.Sprite!.Texture);
        Act(end);
        Assert.Same(resting, image.Sprite);
    }

    [Fact]
    public void AButtonThatIsHiddenOrCopiedDuringAPressDoesNotLookPressedAfterwards()
    {
        var (resting, pressed) = (new Sprite(new Texture2D(1, 1)), new Texture2D(1, 1));
        var image = Box().AddComponent<TUIImage>(image => (image.Sprite, image.Color) = (resting, Color.Black));
        image.AddComponent<TUIButton>();
        image.AddComponent<PressedButtonEffect>(effect => effect._image = image);
        image.AddComponent<PressedImageButtonEffect>(effect =>
            (effect._image, effect._pressedImage) = (image, pressed)
        );

        Act("down 50 50");
        Assert.NotEqual((resting, Color.Black), (image.Sprite, image.Color));
        // The copy is taken while both effects are applied, so it would keep the pressed look if
        // that were copied as the resting one.
        var copy = SceneObject.Copy(image, Root);
        // A hidden button gets no release, so hiding it must itself restore the picture and
        // colour, without waiting for a frame.
        image.SceneObject.SetActive(false);
        Assert.All([image, copy], part => Assert.Equal((resting, Color.Black), (part.Sprite, part.Color)));
    }

    [Fact]
    public void WithAPlainEventSystemTheClickReleases()
    {
        new SceneObject("Plain", typeof(EventSystem));
        var (button, heard) = (Control<TUIButton>(), new List<string>());
        button.Clicked += () => heard.Add("click");
        button.Released += _ => heard.Add("released");
        Act("tap 50 50");

        // The order matters as well as the count: the release is raised once, after the click.
        Assert.Equal(["click", "released"], heard);
    }

    [Fact]
    public void AListenerMayDestroyTheButtonAndItsEventSystem()
    {
        Control<TUIButton>().Released += button =>
        {
            // The button and the event system vanish while that system is still handling the tap.
            // The second tap then runs with neither of them.
            EngineObject.DestroyNow(((Component)button).SceneObject);
            EngineObject.DestroyNow(_events.SceneObject);
        };
        Act("tap 50 50, tap 50 50");

        // The log is searched because an exception caught and logged during the tap would not fail
        // the test by itself.
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception"));
    }

    [Fact]
    public void ACopyOfAStyledToggleKeepsTheStylesColours()
    {
        var toggle = Control<TUIToggleButton>();
        toggle.Style = DataAsset.Create<TUIStyleResource>(static style =>
            style.ToggleButtonColors = ColorBlock.Default with { Pressed = Color.Black }
        );
        var copy = SceneObject.Copy(toggle, Root);
        // A toggle that is on shows the pressed colour of its style, so black proves that the copy
        // has the style's colours and not the default ones.
        copy.IsOn = true;
        Frames(3);

        Assert.Equal(Color.Black, copy.TargetGraphic!.Tint);
    }

    [Fact]
    public void ADisabledButtonIsSilentAndShowsItsDisabledColours()
    {
        var button = Control<TUIButton>(author: static button => button.DefaultStyleMask = TUIStyleMask.Default);
        button._text = Box(parent: button).AddComponent<TUIText>();
        // Only the text's colours are replaced. The background keeps the default block, so the two
        // graphics must end in different disabled colours.
        button.ForegroundColors = ColorBlock.Default with { Disabled = Color.Grey };
        var heard = 0;
        button.Pressed += _ => heard++;
        button.Released += _ => heard++;
        button.Interactable = false;
        Act("tap 50 50");
        Frames(3);

        Assert.Equal(0, heard);
        Assert.True(button._text.Tint.IsNear(Color.Grey));
        Assert.True(button.TargetGraphic!.Tint.IsNear(ColorBlock.Default.Disabled));
    }

    [Fact]
    public void AnAdsButtonIgnoresAPressRaisedByCode()
    {
        var (button, releases) = (Control<TUIButtonAds>(), 0);
        button.Released += _ => releases++;
        // These calls carry empty event data, as code would send them, and must not count. Only
        // the real tap below adds the one release.
        button.OnPointerDown(default);
        button.OnPointerUp(default);
        button.OnPointerClick(default);
        Act("tap 50 50");

        Assert.Equal(1, releases);
    }

    [Fact]
    public void AListenerThatCorrectsAValueHasTheLastWord()
    {
        var heard = new List<object>();
        var slider = Control<TUISlider>(author: static slider => slider.MaxValue = 10);
        // For 3 this sets 5, since 3 / 5 rounds to 1. Setting the value inside the event raises it
        // again with 5, and rounding 5 changes nothing more, so the nesting stops there.
        slider.ValueUpdated += value => slider.Value = MathF.Round(value / 5) * 5;
        slider.ValueUpdated += value => heard.Add(value);
        slider.ValueChanged += value => heard.Add(value);
        slider.Value = 3;

        var dropdown = Control<TUIDropdown>(author: static dropdown => dropdown.Options = ["one", "sold out"]);
        dropdown.ValueChanged += _ => dropdown.Value = 0;
        dropdown.ValueChanged += value => heard.Add(value);
        dropdown.Value = 1;

        var toggle = Control<TUIToggle>();
        toggle.ValueChanged += _ => toggle.IsOn = false;
        toggle.ValueChanged += value => heard.Add(value);
        toggle.IsOn = true;

        // Listeners added after the correcting one hear just the corrected value, and once. The
        // slider gives 5 from each of its two events. The dropdown and the toggle are put back to
        // where they started and still report that value.
        Assert.Equal([5f, 5f, 0, false], heard);
    }

    [Fact]
    public void ASwitchJumpsBeforeItsFirstFrameAndSlidesLater()
    {
        var (knob, off, on) = (Box(), Box(0), Box(200));
        var toggle = Control<TUIToggleSwitch>(author: toggle =>
        {
            (toggle._stateIndicator, toggle._offPositionAnchor, toggle._onPositionAnchor) = (knob, off, on);
            toggle._animationDuration = 0.5f;
        });
        toggle.IsOn = true;
        // No frame has run yet, so the knob must already be at its goal instead of sliding there.
        Assert.Equal(on.Position, knob.Position);

        Frame();
        toggle.IsOn = false;
        Frames(3);
        // Three frames are less than the half second of the animation, and seven are enough to
        // finish it. The margin of 1 rules out both end positions.
        Assert.InRange(knob.Position.X, off.Position.X + 1, on.Position.X - 1);
        Frames(4);
        Assert.Equal(off.Position, knob.Position);
    }

    [Fact]
    public void AGroupReportsEachNewToggleOnceAndShowsItPressed()
    {
        var (group, heard) = (Root.AddComponent<TUIToggleGroup>(), new List<CanvasToggle?>());
        TUIToggleButton[] toggles = [Control<TUIToggleButton>(), Control<TUIToggleButton>(200)];
        foreach (var toggle in toggles)
        {
            toggle.Group = group;
            group.AddToggle(toggle);
            // Adding a toggle twice must not make the group report it twice.
            group.AddToggle(toggle);
        }

        group.ActiveToggleChanged += heard.Add;
        Act("tap 50 50, tap 250 50, tap 250 50");
        Frames(3);

        // The third tap hits the toggle that is already on. It neither switches it off nor reports
        // it again.
        Assert.Equal(toggles, heard);
        Assert.True(toggles[0].TargetGraphic!.Tint.IsNear(Color.White));
        Assert.True(toggles[1].TargetGraphic!.Tint.IsNear(ColorBlock.Default.Pressed));
    }

    /// <summary>The second of two toggles is on until the first is tapped, or switched on by code.</summary>
    [Theory]
    [InlineData("active", "tap", 1)]
    [InlineData("active", "code", 1)]
    [InlineData("folded", "code", 1)]
    [InlineData("copied", "tap", 1)]
    [InlineData("copied", "code", 1)]
    [InlineData("copied folded", "code", 0)]
    [InlineData("copied folded", "tap", 1)]
    public void AGroupKeepsTheLastChoice(string state, string setBy, int reports)
    {
        var fold = Box(0, 0, 1280, 720);
        var group = fold.AddComponent<TUIToggleGroup>();
        foreach (var x in new[] { 0, 200 })
        {
            var toggle = Control<TUIToggle>(x, parent: fold);
            toggle.Group = group;
            group.AddToggle(toggle);
            // Leaves the toggle at 200 on and the one at 0 off.
            toggle.IsOn = x > 0;
        }

        // True for "folded" and "copied folded" alike, so a copy made below can start out
        // inactive.
        fold.SceneObject.SetActive(!state.EndsWith("folded"));
        if (state.StartsWith("copied"))
        {
            var copy = SceneObject.Copy(group, Root);
            // The original covers the same area and would take the taps meant for the copy.
            EngineObject.DestroyNow(fold.SceneObject);
            group = copy;
        }

        var heard = 0;
        group.ActiveToggleChanged += _ => heard++;
        // Inactive toggles are included because a folded group is still hidden at this point.
        var toggles = group.SceneObject.GetComponentsInChildren<TUIToggle>(includeInactive: true);
        if (setBy == "code")
        {
            toggles[0].IsOn = true;
        }

        // Unfolding must not bring back the earlier choice. Taps come only after it, since a
        // hidden toggle cannot be hit.
        group.SceneObject.SetActive(true);
        Frame();
        if (setBy == "tap")
        {
            Act("tap 50 50");
        }

        // A folded copy has never been active when code switches its toggle, so the choice counts
        // as its starting state and is not reported. The folded original was active before, so
        // there the same switch is reported once.
        Assert.Equal((true, false, reports), (toggles[0].IsOn, toggles[1].IsOn, heard));
    }

    [Fact]
    public void TheConfigurationRetargetsLiveButtons()
    {
        TUIInitializer.OnApplicationLaunch();
        var effect = Control<TUIButton>()
            .AddComponent<FlowButtonEffect>(static effect => (effect.ConfigID, effect.Action) = ("Shop", "OLD"));
        var configuration = TUIInitializer.Configuration!;
        configuration.LoadFromJsonString(
            """{"ButtonEffects": {"Shop": {"FlowAction": "NEW", "UseAgeGate": true}, "Odd": {"UseAgeGate": "true"}}}"""
        );
        var (shop, odd) = (false, false);
        // The setting writes to the variable only if it holds a real boolean. The string "true"
        // under "Odd" is ignored, so odd stays false.
        configuration.ButtonEffectsSettings["Shop"].UseAgeGate(ref shop);
        configuration.ButtonEffectsSettings["Odd"].UseAgeGate(ref odd);
        Assert.Equal(("NEW", true, false), (effect.Action, shop, odd));

        // A number where an object belongs empties the settings, but the live effect keeps the
        // last action it was given.
        configuration.LoadFromJsonString("""{"ButtonEffects": 3}""");
        Assert.Empty(configuration.ButtonEffectsSettings);
        Assert.Equal("NEW", effect.Action);
    }

    [Fact]
    public void EffectsScaleAndLogAtThePress()
    {
        var toggle = Control<TUIToggle>();
        toggle.Transform.LocalScale = new Vector3(2, 2, 1);
        toggle.AddComponent<ScaleButtonEffect>(static effect =>
            (effect._useScaleByFactor, effect._scaleByFactor) = (true, 0.9f)
        );
        var template = toggle.AddComponent<TelemetryButtonEffect>(static effect => effect._logPressedEvent = true);
        template.Parameters["Shelf"] = "top";
        // Copying the component copies its whole object, which is why the toggle can be fetched
        // from it afterwards. The template's parameters are read again later, to show that the
        // copy has its own.
        var telemetry = SceneObject.Copy(template, Root);
        EngineObject.DestroyNow(toggle.SceneObject);
        toggle = telemetry.GetComponent<TUIToggle>()!;

        Act("down 50 50");
        // The scale is multiplied on all axes: 2 * 0.9 = 1.8 and 1 * 0.9 = 0.9. The toggle is
        // still off at the press, so "Toggled" tells the state that the tap will lead to.
        Assert.Equal(
            (new Vector3(1.8f, 1.8f, 0.9f), "top", "True"),
            (toggle.Transform.LocalScale, telemetry.Parameters["Shelf"], telemetry.Parameters["Toggled"])
        );
        Assert.Equal(["Shelf"], template.Parameters.Keys);
        var copy = SceneObject.Copy(toggle, Root);
        // A copy made during a press starts from the resting scale. Otherwise it would take 1.8
        // for its normal size.
        Assert.Equal(new Vector3(2, 2, 1), copy.Transform.LocalScale);
        // It lies over the toggle and would get in the way of the next steps.
        EngineObject.DestroyNow(copy.SceneObject);
        Act("up 50 50");
        Assert.Equal(new Vector3(2, 2, 1), toggle.Transform.LocalScale);

        Act("down 50 50");
        // Hiding ends the press without a release, and the scale must be restored all the same.
        toggle.SceneObject.SetActive(false);
        Assert.Equal(new Vector3(2, 2, 1), toggle.Transform.LocalScale);
    }

    [Fact]
    public void AGroupLinksNeighboursWithinTheirCones()
    {
        var (a, b, c) = (Control<TUIButton>(), Control<TUIButton>(200), Control<TUIButton>(400));
        var (above, aside) = (Control<TUIButton>(200, 600), Control<TUIButton>(700, 110));
        var unlinked = Control<TUIButton>(200, 150, author: static button => button.Navigation = default);
        Root.AddComponent<NavigationGroup>().UpdateNavigationLinks();

        // The unlinked button at y = 150 is nearer to b than the one at 600, but its navigation is
        // off, so it is passed over as a target too.
        Assert.Equal(new Navigation(NavigationMode.Explicit, Up: above, Left: a, Right: c), b.Navigation);
        // Seen from c, the upper button is 200 to the left and 600 up, so it counts as above. The
        // one at 700 is 300 to the right and only 110 up, so it counts as right.
        Assert.Equal(new Navigation(NavigationMode.Explicit, Up: above, Left: b, Right: aside), c.Navigation);
        Assert.Equal(default, unlinked.Navigation);
        // Turning clockwise from up gives a positive angle.
        Assert.Equal(45, SelectableExtensions.GetSignedAngle(Vector3.UnitY, new Vector3(1, 1, 0)), 0.01f);
    }

    [Theory]
    [InlineData(-50, false)]
    [InlineData(-150, true)]
    public void TheAutoScrollerFetchesAButtonThatIsFarOffTheScreen(float y, bool scrolls)
    {
        var area = Box(0, 0, 100, 720).AddComponent<TUIScrollArea>();
        // The content reaches from -1000 to 720, so its top meets the top of the area. A button at
        // 1000 + y inside it then starts at y on the screen: -50 leaves its upper half visible,
        // while -150 puts it wholly below the edge.
        area.Content = Box(0, -1000, 100, 1720, area);
        var button = Control<TUIButton>(0, 1000 + y, area.Content);
        area.AddComponent<TUIAutoScroller>();
        button.Select();
        Frames(8);

        Assert.Equal(scrolls, area.Offset > 0);
    }
}
