using System.Numerics;
using SDL;

namespace Zipvale.Engine.Tests;

public unsafe class WindowTests : WorldTest
{
    [Theory]
    [InlineData(3840, 2160, 2, 2560, 1440)]
    [InlineData(3840, 2160, 1, 1280, 720)]
    [InlineData(1366, 728, 1.5f, 1164, 655)]
    public void ANewWindowSuitsItsMonitor(int freeWidth, int freeHeight, float scale, int width, int height)
    {
        var space = new SDL_Rect { w = freeWidth, h = freeHeight };
        Assert.Equal((width, height), Window.SizeOn(space, scale, new Options()));
    }

    [Fact]
    public void MouseAndFingersHitWhatTheyPointAtInAHalvedPicture()
    {
        UseGraphics(3840, 2160);
        Quality.HalvesLargePictures = true;
        Assert.Equal((1920, 1080), (Screen.Width, Screen.Height));

        var mouse = new SDL_Event
        {
            motion = new SDL_MouseMotionEvent
            {
                type = SDL_EventType.SDL_EVENT_MOUSE_MOTION,
                x = 3000,
                y = 160,
            },
        };
        var finger = new SDL_Event
        {
            tfinger = new SDL_TouchFingerEvent
            {
                type = SDL_EventType.SDL_EVENT_FINGER_DOWN,
                x = 0.25f,
                y = 0.75f,
            },
        };
        SDL3.SDL_PushEvent(&mouse);
        Window.Current!.TakeEvents();
        Frame();
        Assert.Equal(new Vector2(1500, 1000), Input.MousePosition);
        SDL3.SDL_PushEvent(&finger);
        Window.Current.TakeEvents();
        Frame();
        Assert.Equal(new Vector2(480, 270), Assert.Single(Input.Touches.ToArray()).Position);
    }

    [Fact]
    public void APenThatIsLiftedNoLongerPresses()
    {
        UseGraphics();
        var press = new SDL_Event
        {
            paxis = new SDL_PenAxisEvent
            {
                type = SDL_EventType.SDL_EVENT_PEN_AXIS,
                axis = SDL_PenAxis.SDL_PEN_AXIS_PRESSURE,
                value = 0.5f,
            },
        };
        var lift = new SDL_Event { ptouch = new SDL_PenTouchEvent { type = SDL_EventType.SDL_EVENT_PEN_UP } };
        foreach (var (change, pressure) in new[] { (press, 0.5f), (lift, 0) })
        {
            SDL3.SDL_PushEvent(&change);
            Window.Current!.TakeEvents();
            Assert.Equal(pressure, Java.Player.currentActivity.mStylusPressure);
        }
    }
}
