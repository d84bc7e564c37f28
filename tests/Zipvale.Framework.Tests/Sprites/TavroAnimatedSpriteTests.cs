/*
 * Checks how an animated sprite steps through clips: wrap modes, events, listeners that interfere,
 * pauses and jumps. The constructor makes a sprite with an empty clip list and records what its
 * events report; Add then appends clips, and Frame or Frames lets time pass. The pictures are
 * named after their index, so CurrentSprite tells directly which frame is shown.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Sprites;

public sealed class TavroAnimatedSpriteTests : WorldTest
{
    private readonly TavroAnimatedSprite _sprite;
    private readonly TavroSpriteAnimationData _data;
    private readonly List<string> _recorded = [];

    public TavroAnimatedSpriteTests()
    {
        var atlas = new SceneObject("Atlas").AddComponent<TavroSpriteAtlasData>();
        atlas.Sprites = [.. "0123456789".Select(static digit => digit.ToString())];
        _data = new SceneObject("Clips").AddComponent<TavroSpriteAnimationData>();
        _sprite = new SceneObject("Sprite").AddComponent<TavroAnimatedSprite>();
        _sprite.AtlasData = atlas;
        _sprite.AnimationData = _data;
        // These listeners are attached first, so they record an event before a listener added by a
        // test reacts to it. The end of a clip is noted as "end" with the clip's index, an event
        // as the bare frame number.
        _sprite.AnimationComplete += (_, id) => _recorded.Add($"end {id}");
        _sprite.AnimationEvent += (_, _, _, frame) => _recorded.Add($"{frame}");
    }

    /// <summary>
    /// Each digit is the picture after one more test frame, the first one straight after Play. In
    /// reverse, frame 0 still shows first and the clip then goes on as if from its last frame: with
    /// four frames 0, 2, 1, 0, 3. A clip that ends holds its last picture for one step more, so
    /// three frames played once give 0, 1, 2, 2.
    /// </summary>
    [Theory]
    [InlineData(TavroSpriteAnimationWrapMode.Loop, 4, false, "01230123", null)]
    [InlineData(TavroSpriteAnimationWrapMode.Loop, 4, true, "02103210", null)]
    [InlineData(TavroSpriteAnimationWrapMode.Once, 3, false, "0122", 3)]
    [InlineData(TavroSpriteAnimationWrapMode.Once, 3, true, "010", 2)]
    [InlineData(TavroSpriteAnimationWrapMode.PingPong, 4, false, "0123210123", null)]
    [InlineData(TavroSpriteAnimationWrapMode.PingPongOnce, 4, false, "01232100", 7)]
    [InlineData(TavroSpriteAnimationWrapMode.Single, 4, false, "00", 1)]
    public void FramesFollowTheWrapMode(
        TavroSpriteAnimationWrapMode mode,
        int count,
        bool inReverse,
        string expected,
        int? endsAt
    )
    {
        Add("Clip", mode, count);
        _sprite.Play("Clip", inReverse);
        var shown = _sprite.CurrentSprite;
        for (var i = 1; i < expected.Length; i++)
        {
            // Checked before each step, so the end may come only with the last one: for "0122", in
            // the third frame. Of endsAt, only whether it is null is used.
            Assert.Empty(_recorded);
            Frame(0.1f);
            shown += _sprite.CurrentSprite;
        }

        Assert.Equal(expected, shown);
        Assert.Equal(endsAt is null ? [] : ["end 0"], _recorded);
        Assert.Equal(endsAt is null, _sprite.IsPlaying);
    }

    [Fact]
    public void EventsOfSkippedFramesAreRaisedInOrder()
    {
        Add("Clip", TavroSpriteAnimationWrapMode.Loop, 4, hasEvents: true);
        // At 21 frames per second, a step of 0.1 s covers 2.1 clip frames. From frame 3 the loop
        // therefore passes 0 and reaches 1 in a single step, and the event of the starting frame
        // is raised as well.
        _data.AnimationClips[0].FPS = 21;
        _sprite.PlayFromFrame("Clip", 3, false);
        Frame(0.1f);
        Assert.Equal(["3", "0", "1"], _recorded);
    }

    [Fact]
    public void AnUnknownClipEndsAtOnceAndLeavesThePicture()
    {
        Add("Clip", TavroSpriteAnimationWrapMode.Loop, 4);
        _sprite.Play("Clip", false);
        Frames(2, 0.1f);
        // An unknown name reports its end with the index -1 and stops the running clip, whose
        // picture 2 stays.
        _sprite.Play("Nothing", false);
        Assert.Equal(["end -1"], _recorded);
        Assert.False(_sprite.IsPlaying);
        Frames(2, 0.1f);
        Assert.Equal("2", _sprite.CurrentSprite);
    }

    [Fact]
    public void AListenerMayPlayTheNextClipWhenOneEnds()
    {
        Add("First", TavroSpriteAnimationWrapMode.Single, 1);
        Add("Second", TavroSpriteAnimationWrapMode.Loop, 4);
        // Plays the next clip by index from inside the end event. The first step ends "First" and
        // shows frame 0 of "Second"; the next step shows frame 1. Code that runs after the event
        // must not stop the new clip.
        _sprite.AnimationComplete += (_, id) => _sprite.Play(id + 1, false);
        _sprite.Play("First", false);
        Frames(2, 0.1f);
        Assert.True(_sprite.IsPlaying);
        Assert.Equal("1", _sprite.CurrentSprite);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AListenerMayStopOrReplaceAClipAtItsTurn(bool isReplaced)
    {
        Add("Clip", TavroSpriteAnimationWrapMode.PingPong, 4);
        Add("Short", TavroSpriteAnimationWrapMode.PingPong, 2);
        // Only this frame raises an event, so "Short" does not call the listener again after it
        // has taken over.
        _data.AnimationClips[0].ClipFrames[1].TriggerEvent = true;
        _sprite.PlayFromFrame("Clip", 2, false);
        _sprite.AnimationEvent += (_, _, _, _) =>
        {
            _sprite.Stop();
            if (isReplaced)
            {
                _sprite.Play("Short", false);
            }
        };
        Frames(2, 0.1f);
        Assert.Equal(["1"], _recorded);
        // The clip comes to frame 1 in the second step. If stopped there, picture 1 stays; if
        // replaced, "Short" shows its own frame 0 at once and moves to 1 only in the next step.
        Assert.Equal(isReplaced ? "0" : "1", _sprite.CurrentSprite);
        Frame(0.1f);
        Assert.Equal("1", _sprite.CurrentSprite);
        Assert.Empty(Logged);
    }

    [Fact]
    public void AClipThatLosesItsFramesWaitsForOthers()
    {
        Add("Clip", TavroSpriteAnimationWrapMode.Loop, 4);
        var frames = _data.AnimationClips[0].ClipFrames;
        var last = frames[3];
        _sprite.Play("Clip", false);
        // Empties the list under a running clip. Neither a step nor a jump by ratio may fail on
        // it, and the old picture remains.
        frames.Clear();
        Frame(0.1f);
        _sprite.SetRatio(0.5f);
        Assert.Equal("0", _sprite.CurrentSprite);
        // Both new frames show picture 3, so the result does not depend on which of them the clip
        // goes on with.
        frames.AddRange([last, last]);
        Frame(0.1f);
        Assert.Equal("3", _sprite.CurrentSprite);
        Assert.Empty(Logged);
    }

    /// <summary>
    /// The last number is how many frames the listener leaves: none, or only frame 0.
    /// </summary>
    [Theory]
    [InlineData(TavroSpriteAnimationWrapMode.Loop, 0, 0)]
    [InlineData(TavroSpriteAnimationWrapMode.Loop, 0, 1)]
    [InlineData(TavroSpriteAnimationWrapMode.Once, 0, 0)]
    [InlineData(TavroSpriteAnimationWrapMode.PingPong, 2, 0)]
    public void AListenerMayTakeFramesAway(TavroSpriteAnimationWrapMode mode, int start, int left)
    {
        Add("Clip", mode, 4);
        var clip = _data.AnimationClips[0];
        clip.ClipFrames[1].TriggerEvent = true;
        // At 30 frames per second, one step covers three clip frames, so the listener shortens the
        // list in the middle of a step with frames still to pass. The case that starts at 2 keeps
        // the normal speed.
        clip.FPS = start == 0 ? 30 : clip.FPS;
        // Works only while all four frames are there; a second call would throw. The single
        // recorded event shows that there is just one.
        _sprite.AnimationEvent += (_, _, _, _) => clip.ClipFrames.RemoveRange(left, 4 - left);
        _sprite.PlayFromFrame("Clip", start, false);
        Frames(3, 0.1f);
        Assert.Equal(["1"], _recorded);
        Assert.Empty(Logged);
    }

    [Fact]
    public void TheGlobalPauseHoldsOnlyWhatRuns()
    {
        Add("Clip", TavroSpriteAnimationWrapMode.Loop, 4);
        _sprite.Play("Clip", false);
        PauseManager.Instance.Pause();
        // The 0.3 s spent in the pause are not made up for: one step after the resume shows frame
        // 1.
        Frames(3, 0.1f);
        Assert.Equal("0", _sprite.CurrentSprite);
        PauseManager.Instance.Resume();
        Frame(0.1f);
        Assert.Equal("1", _sprite.CurrentSprite);

        // Paused by its own method before the global pause begins, so the global resume must not
        // start it.
        _sprite.Pause();
        PauseManager.Instance.Pause();
        PauseManager.Instance.Resume();
        Assert.False(_sprite.IsPlaying);
    }

    [Fact]
    public void ASpriteThatIsHiddenDuringThePausePlaysOnWhenItIsShown()
    {
        Add("Clip", TavroSpriteAnimationWrapMode.Loop, 4);
        _sprite.Play("Clip", false);
        PauseManager.Instance.Pause();
        // Hiding and showing must not get round a global pause that is still on.
        _sprite.SceneObject.SetActive(false);
        _sprite.SceneObject.SetActive(true);
        Frame(0.1f);
        Assert.Equal("0", _sprite.CurrentSprite);

        _sprite.SceneObject.SetActive(false);
        // The resume comes while the sprite is hidden, and it must still be playing when it is
        // shown again.
        PauseManager.Instance.Resume();
        _sprite.SceneObject.SetActive(true);
        Frame(0.1f);
        Assert.Equal("1", _sprite.CurrentSprite);
    }

    [Fact]
    public void ARatioShowsTheFrameThere()
    {
        Add("Clip", TavroSpriteAnimationWrapMode.Once, 10);
        _sprite.Play("Clip", false);
        // Half of ten frames is frame 5. A ratio of 1 would give 10, past the end, and shows the
        // last frame, 9, instead.
        _sprite.SetRatio(0.5f);
        Assert.Equal("5", _sprite.CurrentSprite);
        _sprite.SetRatio(1);
        Assert.Equal("9", _sprite.CurrentSprite);
        // Even this short step ends the clip, since the ratio of 1 has already used up its whole
        // length.
        Frame(0.01f);
        Assert.Equal(["end 0"], _recorded);
    }

    /// <summary>
    /// Halves round to the even number, so 2.5 gives 2 and 3.5 gives 4. The picture shows from 0.5
    /// upwards; 0.49 hides it.
    /// </summary>
    [Theory]
    [InlineData(2.5f, 0.5f, "2", true)]
    [InlineData(3.5f, 0.49f, "4", false)]
    public void AnimatedNumbersChooseThePictureAndWhetherItShows(float id, float isOn, string sprite, bool isShown)
    {
        var curves = new SceneObject("Curves").AddComponent<TavroAnimationCurveSprite>();
        curves.AtlasData = _sprite.AtlasData;
        curves.IsAnimatingSpriteId = curves.IsAnimatingRenderer = true;
        (curves._animationSpriteId, curves._isRendererEnabled) = (id, isOn);
        Frame();
        Assert.Equal(sprite, curves.CurrentSprite);
        Assert.Equal(isShown, curves.MeshRenderer!.IsEnabled);
    }

    /// <summary>
    /// Clips get their index from the order in which they are added, starting at 0. Frame i of a
    /// clip shows picture i of the atlas, so a clip can have at most ten frames.
    /// </summary>
    private void Add(string name, TavroSpriteAnimationWrapMode mode, int count, bool hasEvents = false) =>
        _data.AnimationClips.Add(
            new TavroSpriteAnimationClip
            {
                ClipName = name,
                // Slightly more than one clip frame for each frame of the test, so that rounding does not matter.
                FPS = 10.01f,
                CurrentWrapMode = mode,
                ClipFrames =
                [
                    .. Enumerable
                        .Range(0, count)
                        .Select(i => new TavroSpriteAnimationFrame(_sprite.AtlasData!, i) { TriggerEvent = hasEvents }),
                ],
            }
        );
}
