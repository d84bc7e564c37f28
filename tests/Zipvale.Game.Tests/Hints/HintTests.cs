/*
 * Builds hints, sparks, a white screen and a text under one bare screen object, without the game
 * around them, and steps time by hand. A test fills in the parts, calls Init where the component
 * has one, starts the effect and advances frames before it looks at callbacks and internal fields.
 * Much of the checking concerns interruption: stopping, destroying, copying or restarting an
 * effect must leave no late callbacks and no leftover state.
 */
using Zipvale.Content.Screens;
using Zipvale.Engine;
using static Zipvale.Game.WhiteScreenController.eWhiteScreenStatus;

namespace Zipvale.Game.Tests.Hints;

public sealed class HintTests : GameTest
{
    private readonly Transform _screen;

    public HintTests() => _screen = new SceneObject("Screen").Transform;

    [Theory]
    [InlineData(false, true, 1, 3)]
    [InlineData(true, true, 3, 3)]
    [InlineData(true, false, 3, 0)]
    public void AHintSendsItsRingsOnceOrInCycles(bool loop, bool isPulsing, int cycles, int rings)
    {
        var hint = HintParts.AddTapHint(_screen, 300);
        var (heard, seen) = (0, new HashSet<PulseHintCircle>());
        void Count() => heard++;
        hint.Init(loop: 1, pulse: 0.3f);
        hint.OnPlayVOAction += Count;
        // The same handler is added twice on purpose. A single cycle is expected to count 1 and
        // not 2, so a repeated subscription must have no effect.
        hint.OnPlayVOAction += Count;

        hint.PlayHint(loop, isPulsing);
        for (var frame = 0; frame < 45; frame++)
        {
            Frame(0.1f);
            // The set collects each ring that was ever active. Three therefore means three
            // different rings, however often each one pulsed during the 45 steps of 0.1 seconds.
            seen.UnionWith(
                hint._pulseHintCircles.Where(static ring => ring._pulseAnimationAnchor.SceneObject.IsActive)
            );
        }

        Assert.Equal((cycles, rings), (heard, seen.Count));
    }

    [Fact]
    public void TheVoiceOfAHintCanRemoveTheHint()
    {
        var hint = HintParts.AddTapHint(_screen, 300);
        hint.Init(loop: 1, pulse: 0.3f);
        // The hint is destroyed from inside its own callback, so the code that raised the event
        // must not go on using it.
        hint.OnPlayVOAction += () => EngineObject.DestroyNow(hint.SceneObject);

        hint.PlayHint(loop: true, isPulsing: true);
        Frames(5);

        Assert.True(hint.IsDestroyed);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception", StringComparison.Ordinal));
    }

    [Fact]
    public void TheVoiceOfAHintCanStopTheHint()
    {
        var hint = HintParts.AddTapHint(_screen, 300);
        var heard = 0;
        // One ring is left, which keeps the cycle as short as possible.
        hint._pulseHintCircles.RemoveRange(1, hint._pulseHintCircles.Count - 1);
        hint.Init(loop: 1, pulse: 0.3f);
        hint.OnPlayVOAction += () =>
        {
            heard++;
            // Resetting inside the callback must end the loop: 30 frames later the count has grown
            // by one only. The second pass shows that the hint can still be started again.
            hint.Reset();
        };

        for (var time = 1; time <= 2; time++)
        {
            hint.PlayHint(loop: true, isPulsing: true);
            Frames(30);
            Assert.Equal(time, heard);
        }
    }

    [Fact]
    public void TheCollectionsHintCanBePlayedAgain()
    {
        var ray = ScreenParts.AddSprite(_screen, "Effects", "Rays");
        var hint = _screen.AddComponent<ZVLCardCollectionHint>(hint =>
        {
            (hint._godRay, hint._starParticles) = (ray.MeshRenderer!, HintParts.AddStarBurst(_screen, 200));
            hint._pulseHintCircles.AddRange([
                HintParts.AddPulseRing(_screen, 300),
                HintParts.AddPulseRing(_screen, 300),
            ]);
        });
        hint.Init(loopInterval: 1);

        // Interrupted after its first ring.
        hint.PlayHint(loop: true);
        Frames(2);
        hint.Stop();
        Frames(90);
        for (var time = 0; time < 2; time++)
        {
            hint.PlayHint(loop: false);
            Frame();
            // A ratio near 0 right after the start shows that the ring begins afresh and does not
            // resume where the interrupted run left it. After 90 frames it must have reached 1.
            Assert.InRange(hint._pulseHintCircles[0].Ratio, 0, 0.2f);
            Frames(90);
            Assert.Equal(1, hint._pulseHintCircles[0].Ratio);
        }

        // Stopped between the last ring of a cycle and its stars.
        hint._pulseHintCircles.RemoveAt(1);
        // With a single ring the first ring is also the last, so stopping one frame after the
        // start falls before the stars. Init runs again because the list of rings has changed.
        hint.Init(loopInterval: 1);
        for (var time = 0; time < 2; time++)
        {
            hint.PlayHint(loop: false);
            Frame();
            hint.Stop();
            Frames(3);
            Assert.False(hint._starParticles.IsEmitting);
        }
    }

    [Fact]
    public void SparksFitTheScreenOnceAndStayOutAfterACleanUp()
    {
        ParticleEmitter AddCorner() => HintParts.AddStarBurst(_screen, 200);
        var sparks = _screen.AddComponent<ZVLMainMenuHintSparks>(sparks =>
        {
            (sparks._leftTopSparks, sparks._rightTopSparks) = (AddCorner(), AddCorner());
            (sparks._leftBottomSparks, sparks._rightBottomSparks) = (AddCorner(), AddCorner());
        });
        sparks.Init();
        // The size after the first Init is the reference. Neither a second Init nor one on a copy
        // of the fitted sparks may scale it again.
        var size = sparks._leftTopSparks.MaxSize;
        sparks.StartSparks();
        Frames(15);
        sparks.CleanUp();
        // Watches for 50 frames, so that a burst still scheduled when CleanUp ran would be
        // noticed.
        for (var frame = 0; frame < 50; frame++)
        {
            Frame();
            Assert.False(sparks._rightTopSparks.IsPlaying || sparks._leftBottomSparks.IsPlaying);
        }

        sparks.Init();
        var copy = SceneObject.Copy(sparks);
        copy.Init();
        Assert.Equal((size, size), (sparks._leftTopSparks.MaxSize, copy._leftTopSparks.MaxSize));
    }

    [Fact]
    public void AnInterruptedFadeNeverReportsAndOnlyAnInstantOneRepeats()
    {
        var white = HintParts.AddWhiteScreen(_screen, 0);
        var reports = new List<bool>();
        white.OnCompleteCallback = (isHidden, _) => reports.Add(isHidden);
        white.Init();

        white.Show(Color.White, 1, Ease.Linear, true);
        Frames(5);
        // The one-second fade is only partly done here. Hiding must continue from this alpha, so
        // one frame later the value lies below it but not yet at zero.
        var alpha = white._renderer.SharedMaterial!.Color.A;
        white.Hide(0.3f, Ease.Linear, true);
        Frame();
        Assert.InRange(white._renderer.SharedMaterial.Color.A, 0.01f, alpha);
        Frames(12);
        // The single true comes from the finished Hide; the Show that it interrupted reports
        // nothing.
        Assert.Equal([true], reports);
        Assert.False(white._renderer.SceneObject.IsActive);

        white.Show(Color.White, 0, Ease.Linear, true);
        // The screen is already shown, so this timed call adds no report. The instant calls before
        // and after it each report false, which makes two.
        white.Show(Color.White, 0.2f, Ease.Linear, true);
        white.Show(Color.White, 0, Ease.Linear, true);
        Frames(5);
        Assert.Equal([true, false, false], reports);
        Assert.Equal(SHOWN, white.CurrentStatus);
    }

    [Fact]
    public void ATextPopsUpAndShrinksAway()
    {
        var holder = ScreenParts.AddWords(_screen, "", 0, 0, 40);
        holder.AddComponent<BoxCollider>(static box => box.Size = new(300, 60, 0));
        var words = holder.AddComponent<Framework.BoundedText>();
        var text = _screen.AddComponent<UITextController>(text =>
            (text._textContainer, text._boundedText) = (words.Transform, words)
        );
        var reports = new List<bool>();
        text.OnCompleteCallback = (isHidden, _) => reports.Add(isHidden);

        text.Hide(0, Ease.Linear, true);
        Assert.False(words.SceneObject.IsActive);
        text.Show("Hooray", Color.White, 0.5f, Ease.OutBack, true);
        // OutBack swings past its target before settling, so a scale of exactly 1 means that the
        // pop-up has finished.
        Frames(7);

        Assert.Equal([true, false], reports);
        Assert.Equal(("Hooray", 1), (words.CurrentText, words.Transform.LocalScale.X));
    }
}
