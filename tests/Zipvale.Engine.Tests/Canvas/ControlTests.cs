using SDL;

namespace Zipvale.Engine.Tests.Canvases;

public sealed class ControlTests : CanvasTest
{
    private readonly EventSystem _events;

    public ControlTests() => _events = new SceneObject("Events").AddComponent<EventSystem>();

    [Fact]
    public void ASystemThatLosesItsTurnLetsGoAndTheNextTakesNoOldPress()
    {
        var (button, clicks) = (Control<CanvasButton>(), 0);
        button.Clicked += () => clicks++;
        Act("down 50 50");
        Assert.Equal(ControlState.Pressed, button.State);

        var next = new SceneObject("Next").AddComponent<EventSystem>();
        Act("move 51 50");
        Assert.Equal(ControlState.Normal, button.State);
        Act("up 51 50, down 50 50");
        next.IsEnabled = false;
        Act("up 50 50");
        Assert.Equal((0, ControlState.Normal), (clicks, button.State));

        Act("tap 50 50");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void TheKeysBeginAtTheChosenControlAndAlwaysKeepAControl()
    {
        var (left, middle, right) = (Control<CanvasButton>(), Control<CanvasButton>(200), Control<CanvasButton>(450));
        middle.FocusMark = Box(parent: middle).SceneObject;
        _events.FirstByKeys = [middle];
        Act("key Right");
        Assert.True(middle.FocusMark.IsActive);

        Act("key Right, key Right, key Up");
        Assert.Equal((right.SceneObject, false), (_events.Selected, middle.FocusMark.IsActive));

        middle.Interactable = false;
        Act("key Left");
        _events.Select(null);
        Frame();
        Assert.Same(left.SceneObject, _events.Selected);

        left.SceneObject.SetActive(false);
        Frame();
        Assert.Same(right.SceneObject, _events.Selected);

        Act("tap 900 600");
        Assert.Null(_events.Selected);
    }

    [Fact]
    public void EnterAloneFindsAndPressesTheChosenControl()
    {
        var (_, ok, clicks) = (Control<CanvasButton>(), Control<CanvasButton>(200), 0);
        ok.Clicked += () => clicks++;
        _events.FirstByKeys = [ok];
        Act("key Enter");
        Assert.Equal((ok.SceneObject, 0), (_events.Selected, clicks));

        Act("key Enter");
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void AControlThatIsDisabledForAMomentStaysSelected()
    {
        var (key, cross, clicks) = (Control<CanvasButton>(), Control<CanvasButton>(200), "");
        key.Clicked += () => clicks += "key ";
        cross.Clicked += () => clicks += "cross ";
        Act("key Right, key Enter");
        key.Interactable = false;
        Act("key Enter");
        key.Interactable = true;
        Act("key Enter");
        Assert.Equal("key key ", clicks);

        key.Interactable = false;
        Act("key Right, key Enter");
        Assert.Equal("key key cross ", clicks);
    }

    [Fact]
    public void EnterPressesNothingElseWhileTheClickedControlIsDisabledForAMoment()
    {
        var (key, cross, clicks) = (Control<CanvasButton>(), Control<CanvasButton>(200), "");
        key.Clicked += () => clicks += "key ";
        cross.Clicked += () => clicks += "cross ";
        Act("tap 50 50");
        key.Interactable = false;
        Act("key Enter, key Enter");
        key.Interactable = true;
        Act("key Enter");
        Assert.Equal("key key ", clicks);
    }

    [Fact]
    public void AGamepadMovesAndPressesLikeTheKeys()
    {
        var toggles = new[] { Control<CanvasToggle>(), Control<CanvasToggle>(200), Control<CanvasToggle>(400) };
        var pads = new Gamepads();
        Push(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT);
        // A stick that trembles while it is tilted makes only one move.
        foreach (var tilt in new short[] { 25000, 17000, 25000, 0 })
        {
            var moved = new SDL_Event { type = (uint)SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION };
            moved.gaxis.value = tilt;
            pads.Take(moved);
            Frame(0.02f);
        }

        Push(SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.Equal([false, true, false], toggles.Select(static toggle => toggle.IsOn));

        void Push(SDL_GamepadButton button)
        {
            foreach (
                var type in new[]
                {
                    SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN,
                    SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP,
                }
            )
            {
                var pushed = new SDL_Event { type = (uint)type };
                pushed.gbutton.button = (byte)button;
                pads.Take(pushed);
                Frame(0.02f);
            }
        }
    }

    [Theory]
    [InlineData(false, "tap 50 50, tap 250 50", false, true)]
    [InlineData(false, "tap 50 50, tap 50 50", true, false)]
    [InlineData(true, "tap 50 50, tap 50 50", false, false)]
    public void AGroupKeepsAtMostOneToggleOn(bool allowsOff, string script, bool first, bool second)
    {
        var group = Root.AddComponent<ToggleGroup>(group => group.AllowsSwitchOff = allowsOff);
        var (a, b) = (Control<CanvasToggle>(), Control<CanvasToggle>(200));
        a.Group = b.Group = group;
        Act(script);

        Assert.Equal((first, second), (a.IsOn, b.IsOn));
    }

    [Theory]
    [InlineData("tap 30 50", 0.3f)]
    [InlineData("down 30 50, move 33 400, up 33 400", 0.33f)]
    [InlineData("press 30 50, hover 900 50, release 900 50", 1)]
    [InlineData("key Right, key Right, key Right, key Left", 0.1f)]
    public void ASliderFollowsPointerAndKeys(string script, float expected)
    {
        var slider = Control<CanvasSlider>();
        Act(script);

        Assert.Equal(expected, slider.Value, 0.001f);
    }

    [Theory]
    [InlineData("down 50 50, move 50 70, move 50 170, move 50 170", 100, 100)]
    [InlineData("down 50 50, move 50 70, move 50 110, move 50 150, up 50 190", 400, 700)]
    [InlineData("down 50 250, move 50 200, up 50 20", 0, 0)]
    [InlineData("hover 50 50, wheel -2", 179, 180)]
    [InlineData("key Down, key Down, key Down, key Down, key Down", 214, 214)]
    public void AListScrollsWithoutPressingItsRows(string script, float least, float most)
    {
        var area = Box(0, 0, 100, 300).AddComponent<ScrollArea>();
        area.AddComponent<RectMask>();
        area.Content = Box(0, -700, 100, 1000, area);
        var clicks = 0;
        for (var i = 0; i < 10; i++)
        {
            Control<CanvasButton>(0, 100 * i, area.Content).Clicked += () => clicks++;
        }

        Act(script);
        Frames(30);

        Assert.InRange(area.Offset, least - 0.1f, most + 0.1f);
        Assert.Equal(1 - area.Offset / 700, area.NormalizedPosition, 0.001f);
        Assert.Equal(0, clicks);
    }

    [Fact]
    public void TheKeysGoOnWhereAFingerHasScrolledAndThroughAListBeforeTheyLeaveIt()
    {
        var area = Box(0, 0, 100, 300).AddComponent<ScrollArea>();
        area.Content = Box(0, -1200, 100, 1500, area);
        for (var i = 0; i < 10; i++)
        {
            Control<CanvasButton>(0, 150 * i, area.Content).Name = $"{i}";
        }

        Control<CanvasButton>(0, 480).Name = "Tab";
        Act("key Down, key Down, tap 900 600");
        area.Offset = 330;
        Act("key Down");
        Assert.Equal((330, "7"), (area.Offset, _events.Selected!.Name));

        foreach (var expected in new[] { "8", "9", "Tab" })
        {
            Act("key Up");
            Assert.Equal(expected, _events.Selected!.Name);
        }

        Act("tap 900 600");
        area.Offset = 630;
        Act("key Down, key Down");
        Assert.Equal((630, "5"), (area.Offset, _events.Selected!.Name));
    }

    [Fact]
    public void EnterDoesNotPressWhatTheWheelHasScrolledAway()
    {
        var area = Box(0, 0, 100, 300).AddComponent<ScrollArea>();
        area.Content = Box(0, -700, 100, 1000, area);
        var clicks = "";
        for (var i = 0; i < 10; i++)
        {
            var name = $"{i}";
            Control<CanvasButton>(0, 100 * i, area.Content).Clicked += () => clicks += name;
        }

        Act("tap 50 250, hover 50 50, wheel -5");
        Frames(30);
        Act("key Enter");
        Assert.Equal("9", clicks);
    }

    [Fact]
    public void AToggleReportsItsLastValueLastWhateverItsListenersDo()
    {
        var group = Root.AddComponent<ToggleGroup>();
        var (a, b, c) = (Control<CanvasToggle>(), Control<CanvasToggle>(200), Control<CanvasToggle>(400));
        a.Group = b.Group = c.Group = group;
        a.IsOn = true;
        a.Toggled += isOn => c.IsOn |= !isOn;
        var heard = new List<bool>();
        b.Toggled += heard.Add;
        b.IsOn = true;
        Assert.Equal((false, true), (b.IsOn, c.IsOn));
        Assert.False(heard.LastOrDefault());

        (group.AllowsSwitchOff, c.Group) = (true, null);
        c.Toggled += _ => c.IsOn = false;
        c.Toggled += heard.Add;
        c.IsOn = true;
        Assert.False(heard[^1]);
    }

    [Fact]
    public void OfTogglesThatAreCopiedWhileHiddenOneIsOn()
    {
        var fold = Box(0, 0, 1280, 720);
        var group = fold.AddComponent<ToggleGroup>();
        var template = Control<CanvasToggle>();
        template.Group = group;
        fold.SceneObject.SetActive(false);
        CanvasToggle[] copies = [SceneObject.Copy(template, fold), SceneObject.Copy(template, fold)];
        Array.ForEach(copies, static copy => copy.IsOn = true);
        Assert.Equal([false, true], copies.Select(static copy => copy.IsOn));
        fold.SceneObject.SetActive(true);
        Assert.Equal([false, true], copies.Select(static copy => copy.IsOn));
    }

    [Fact]
    public void AMarkThatIsAddedLaterShowsTheValue()
    {
        var toggle = Control<CanvasToggle>();
        toggle.Mark = Box().AddComponent<CanvasImage>();
        Assert.Equal(0, toggle.Mark.Tint.A);
    }
}
