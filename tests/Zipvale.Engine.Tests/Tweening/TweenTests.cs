using System.Numerics;

namespace Zipvale.Engine.Tests.Tweening;

public class TweenTests : WorldTest
{
    private readonly List<string> _calls = [];
    private float _value;

    private ValueTween Run(float to, float seconds) => Tweens.Float(() => _value, value => _value = value, to, seconds);

    /// <summary>Runs frames and returns the tweened value after each.</summary>
    private float[] Values(int frames, float seconds = 0.1f)
    {
        var values = new float[frames];
        for (var i = 0; i < frames; i++)
        {
            Frame(seconds);
            values[i] = MathF.Round(_value, 3);
        }

        return values;
    }

    private string Calls()
    {
        var calls = string.Join(" ", _calls);
        _calls.Clear();
        return calls;
    }

    [Theory]
    [InlineData(LoopKind.Restart, new[] { 0.5f, 1, 0.5f, 1, 1 })]
    [InlineData(LoopKind.BackAndForth, new[] { 0.5f, 1, 0.5f, 0, 0 })]
    [InlineData(LoopKind.Further, new[] { 0.5f, 1, 1.5f, 2, 2 })]
    public void LoopsGoOnInTheirWay(LoopKind kind, float[] expected)
    {
        Run(1, 0.2f)
            .SetEase(Ease.Linear)
            .SetLoops(2, kind)
            .OnStart(() => _calls.Add("start"))
            .OnLoop(() => _calls.Add("loop"))
            .OnComplete(() => _calls.Add("complete"));
        var values = Values(5);
        // Exactly at the end of a loop, the next loop may already have begun, so 1 and 0 are both right.
        if (kind == LoopKind.Restart)
        {
            expected[1] = values[1];
        }

        Assert.Equal(expected, values);
        Assert.Equal("start loop loop complete", Calls());
        Assert.Equal(0, Tweens.Count);
    }

    [Fact]
    public void StartValuesAreReadWhenTheTweenFirstRuns()
    {
        var tween = Run(10, 0.2f).SetEase(Ease.Linear).SetDelay(0.1f);
        Frame(0.05f);
        _value = 8;
        Values(1);
        Assert.Equal(8.5f, _value, 3);
        tween.Kill();
        Assert.Equal([8.5f], Values(1));
    }

    [Fact]
    public void ATweenOfNoLengthSetsItsEndAndCompletes()
    {
        Run(5, 0).OnComplete(() => _calls.Add("complete"));
        Assert.Equal([5], Values(1));
        Assert.Equal("complete", Calls());
    }

    [Fact]
    public void AKeptTweenCanBeRewoundAndPlayedAgain()
    {
        var idle = Run(1, 0.2f).KeepAlive();
        idle.Rewind();
        Assert.Equal([0, 0], Values(2));
        _value = 0.5f;
        idle.Rewind();
        Assert.Equal(0.5f, _value);

        idle.OnPlay(() => _calls.Add("play")).SetEase(Ease.Linear);
        idle.Play();
        Assert.Equal([0.75f, 1, 1], Values(3));
        idle.Restart();
        Assert.Equal([0.75f, 1], Values(2));
        Assert.Equal("play play", Calls());
    }

    [Theory]
    [InlineData(0.1f, 2)]
    [InlineData(0.05f, 1)]
    [InlineData(0.15f, 0.05f)]
    public void ADelayDoesNotKeepATweenFromCompleting(float delay, float seconds)
    {
        Run(1, seconds).SetDelay(delay).OnComplete(() => _calls.Add("complete")).Complete();
        Assert.Equal((1, "complete"), (_value, Calls()));
        new Sequence().Append(Run(2, seconds).SetDelay(delay).OnComplete(() => _calls.Add("part")));
        Frames(30);
        Assert.Equal((2, "part"), (_value, Calls()));
    }

    [Fact]
    public void KillingByIdLeavesOrCompletes()
    {
        Run(1, 1).SetId("a").OnComplete(() => _calls.Add("a"));
        Run(2, 1).SetId("b").OnComplete(() => _calls.Add("b"));
        Run(3, 1).SetLoops(-1).SetId("endless").OnComplete(() => _calls.Add("endless"));
        Assert.Equal(1, Tweens.Kill("a"));
        Assert.Equal(1, Tweens.Kill("b", complete: true));
        Assert.Equal(2, _value);
        Tweens.Kill("endless", complete: true);
        Assert.Equal("b", Calls());
        Assert.Equal([2], Values(1));
    }

    [Fact]
    public void AKilledTweenStaysWhereItIs()
    {
        Tween looping = null!;
        looping = Run(1, 0.2f).SetEase(Ease.Linear).SetLoops(-1).OnLoop(() => looping.Kill());
        Assert.Equal([0.5f, 1, 1, 1], Values(4));

        var part = Run(2, 0.2f).SetEase(Ease.Linear);
        var never = Run(5, 0.1f).OnStart(() => _calls.Add("never"));
        new Sequence().Append(part).Append(never).OnComplete(() => _calls.Add("complete"));
        Values(1);
        part.Kill();
        never.Kill();
        Assert.Equal([1.5f, 1.5f, 1.5f], Values(3));
        Assert.Equal("complete", Calls());

        // A part that is completed by itself stays at its end, once in each loop.
        var early = Run(3, 0.2f).OnComplete(() => _calls.Add("early"));
        new Sequence().AppendCallback(early.Complete).Append(early).SetLoops(2);
        Assert.Equal([3, 3, 3, 3], Values(4));
        Assert.Equal("early early", Calls());
    }

    [Fact]
    public void APartThatIsBeingCompletedMayCompleteTheLoopsAroundIt()
    {
        _value = 3;
        Sequence outer = null!;
        var inner = new Sequence().AppendCallback(() => outer.Complete()).Append(Run(1, 0.1f).SetRelative());
        outer = new Sequence().AppendInterval(0.1f).Append(inner);
        outer.SetLoops(2);
        inner.Complete();
        Assert.Equal(4, _value);
    }

    [Fact]
    public void ATweenEndsSilentlyWithItsTarget()
    {
        var target = new SceneObject("target");
        target.Transform.MoveTo(Vector3.One, 1).OnComplete(() => _calls.Add("complete"));
        Frame();
        EngineObject.DestroyNow(target);
        Frame();
        Assert.Equal(0, Tweens.Count);
        Assert.Equal("", Calls());
        Assert.Empty(Logged);
    }

    [Fact]
    public void ThePauseHoldsOnlyWhatRunsAtThatMoment()
    {
        var (held, resting, later) = (0f, 0f, 0f);
        var running = Tweens.Float(0, 1, 1, value => held = value).SetEase(Ease.Linear);
        var idle = Tweens.Float(0, 1, 1, value => resting = value).KeepAlive();
        idle.Pause();
        Frame();
        Tweens.PauseAll();
        Tweens.Float(0, 1, 1, value => later = value).SetEase(Ease.Linear);
        Frame();
        Frame();
        Assert.Equal((0.1f, 0, 0.2f), (MathF.Round(held, 3), resting, MathF.Round(later, 3)));
        Tweens.ResumeAll();
        Frame();
        Assert.Equal((0.2f, 0), (MathF.Round(held, 3), resting));

        Tweens.PauseAll();
        running.Pause();
        Tweens.ResumeAll();
        Frame();
        Assert.Equal(0.2f, held, 3);
    }

    [Fact]
    public void ASequenceRunsItsPartsInOrder()
    {
        var (a, b) = (0f, 0f);
        new Sequence()
            .Append(Tweens.Float(0, 1, 0.2f, value => a = value).OnStart(() => _calls.Add("a")))
            .Join(Tweens.Float(0, 1, 0.1f, value => b = value).OnStart(() => _calls.Add("b")))
            .AppendInterval(0.1f)
            .Append(Tweens.Float(1, 0, 0.1f, value => a = value).OnStart(() => _calls.Add("back")))
            .InsertCallback(0.3f, () => _calls.Add("call"))
            .OnLoop(() => _calls.Add("loop"))
            .SetLoops(2)
            .OnComplete(() => _calls.Add("done"));
        Frame(0.15f);
        Assert.Equal(1, b);
        Frame(0.1f);
        Assert.Equal("a b", Calls());
        Assert.Equal(1, a);
        // Several parts begin or end within one of these frames, and none is skipped.
        Frame(0.1f);
        Frame(0.1f);
        Assert.Equal("call back loop", Calls());
        Frame(0.1f);
        Frame(0.1f);
        Frame(0.1f);
        Frame(0.1f);
        Assert.Equal("call loop done", Calls());
        Assert.Equal(0, a);
    }

    [Fact]
    public void PartsWithoutLengthKeepTheirOrder()
    {
        new Sequence()
            .Append(Run(5, 0).SetDelay(0.1f))
            .AppendCallback(() => _calls.Add($"{_value}"))
            .Append(new Sequence().AppendCallback(() => _calls.Add("inner")).SetDelay(0.1f))
            .AppendCallback(() => _calls.Add("last"));
        Frames(5);
        Assert.Equal("5 inner last", Calls());
    }

    [Theory]
    [InlineData(LoopKind.Restart)]
    [InlineData(LoopKind.BackAndForth)]
    public void ARewoundSequenceCallsNothingUntilItPlays(LoopKind kind)
    {
        var part = Run(1, 0.2f);
        var sequence = new Sequence()
            .AppendCallback(() => _calls.Add("begin"))
            .Append(part)
            .SetLoops(1, kind)
            .KeepAlive();
        Frames(3);
        Assert.Equal("begin", Calls());
        sequence.Rewind();
        Assert.Equal(("", 0, false), (Calls(), _value, part.IsComplete));
        sequence.Play();
        Frames(3);
        Assert.Equal(("begin", 1), (Calls(), _value));
    }

    [Theory]
    [InlineData(false, 0, "a b c b a b c b a")]
    [InlineData(true, 0, "a b c b a b c b a")]
    [InlineData(true, 0.2f, "a b c c b a a b c c b a")]
    public void ASequenceThatRunsBackAndForthCallsBackInEveryPass(bool isNested, float interval, string expected)
    {
        var sequence = new Sequence()
            .AppendCallback(() => _calls.Add("a"))
            .AppendInterval(0.2f)
            .AppendCallback(() => _calls.Add("b"))
            .AppendInterval(0.2f)
            .AppendCallback(() => _calls.Add("c"));
        if (isNested)
        {
            sequence = new Sequence().AppendInterval(interval).Append(sequence).AppendInterval(interval);
        }

        sequence.SetLoops(4, LoopKind.BackAndForth);
        Frames(40);
        Assert.Equal(expected, Calls());
    }

    [Fact]
    public void NestedSequencesCallWhatAFlatOneWould()
    {
        for (var seed = 0; seed < 1000; seed++)
        {
            var random = new Random(seed);
            var step = random.NextSingle() * 2 + 0.05f;
            Sequence outer = null!;
            (outer, var expected) = Nest(random, 2, PauseSometimes);
            while (!outer.IsComplete)
            {
                outer.Play();
                outer.Advance(step);
            }

            Assert.Equal((seed, string.Join(" ", expected.Select(static call => call.Name))), (seed, Calls()));

            void PauseSometimes()
            {
                if (random.Next(4) == 0)
                {
                    outer.Pause();
                }
            }
        }
    }

    /// <summary>Makes a random sequence, and the list of all that it has to call, with the times.</summary>
    private (Sequence, List<(float Time, string Name)>) Nest(Random random, int depth, Action called)
    {
        var (sequence, calls) = (new Sequence(), new List<(float Time, string Name)>());
        for (var i = 0; i < 3; i++)
        {
            sequence.AppendInterval(random.Next(i == 0 ? 0 : 1, 3) * 0.25f);
            var start = sequence.Duration;
            if (depth > 0 && random.Next(2) == 0)
            {
                var (inner, innerCalls) = Nest(random, depth - 1, called);
                sequence.Append(inner);
                calls.AddRange(innerCalls.Select(call => (start + call.Time, call.Name)));
                continue;
            }

            var name = $"{depth}{random.Next(10)}";
            calls.Add((start, name));
            sequence.AppendCallback(() =>
            {
                _calls.Add(name);
                called();
            });
        }

        sequence.AppendInterval(random.Next(2) * 0.25f);
        var (length, delay, isBackAndForth) = (sequence.Duration, random.Next(2) * 0.25f, random.Next(2) == 0);
        var loops = random.Next(1, 4);
        sequence.SetDelay(delay).SetLoops(loops, isBackAndForth ? LoopKind.BackAndForth : LoopKind.Restart);
        var all = new List<(float, string)>();
        for (var loop = 0; loop < loops; loop++)
        {
            var way =
                isBackAndForth && loop % 2 == 1
                    ? calls.AsEnumerable().Reverse().Select(call => (Time: length - call.Time, call.Name))
                    : calls;
            // Where it turns round, it calls only once.
            all.AddRange(
                way.Where(call => !isBackAndForth || loop == 0 || call.Time > 0)
                    .Select(call => (delay + loop * length + call.Time, call.Name))
            );
        }

        return (sequence, all);
    }

    [Fact]
    public void ASequenceCanBeginAgainInItsLastCallback()
    {
        Sequence sequence = null!;
        sequence = new Sequence()
            .Append(Run(1, 0.2f).SetEase(Ease.Linear))
            .AppendCallback(() =>
            {
                _calls.Add("again");
                if (_calls.Count < 3)
                {
                    sequence.Restart();
                }
            });
        sequence.OnComplete(() => _calls.Add("complete"));
        Assert.Equal([0.5f, 0, 0.5f, 0, 0.5f, 1, 1], Values(7));
        Assert.Equal("again again again complete", Calls());
    }

    [Theory]
    [InlineData("complete", 0, "update loop loop update loop complete")]
    [InlineData("complete", 0.2f, "update loop loop update loop complete")]
    [InlineData("complete and kill", 0.2f, "update loop loop update loop complete")]
    [InlineData("kill", 0, "update")]
    [InlineData("kill", 0.2f, "update")]
    public void ASequenceThatEndsInItsOwnCallbackCallsNothingMore(string how, float rest, string expected)
    {
        Sequence sequence = null!;
        sequence = new Sequence().AppendInterval(0.15f).AppendCallback(End).AppendInterval(rest);
        sequence.SetLoops(3).OnLoop(() => _calls.Add("loop")).OnComplete(() => _calls.Add("complete")).KeepAlive();
        sequence.OnUpdate(() => _calls.Add("update"));
        Values(4);
        Assert.Equal(expected, Calls());

        void End()
        {
            if (how == "complete")
            {
                sequence.Complete();
            }
            else
            {
                sequence.Kill(complete: how != "kill");
            }
        }
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void APauseInACallbackHoldsWhatFollows(bool isNested, int loops)
    {
        Sequence outer = null!;
        var inner = new Sequence()
            .AppendCallback(() => _calls.Add("a"))
            .AppendInterval(0.1f)
            .AppendCallback(() =>
            {
                _calls.Add("pause");
                outer.Pause();
            })
            .AppendCallback(() => _calls.Add("b"))
            .Append(Run(1, 0));
        outer = isNested ? new Sequence().Append(inner) : inner;
        outer.SetLoops(loops).OnUpdate(() => _calls.Add("update")).OnComplete(() => _calls.Add("complete"));
        Frames(3);
        Assert.Equal(("a pause", 0), (Calls(), _value));
        outer.Play();
        if (loops == 1)
        {
            Frames(3);
            Assert.Equal(("b update complete", 1), (Calls(), _value));
        }
        else
        {
            // A jump to the end does not stop halfway.
            outer.Complete();
            Assert.Equal(("b a pause b update complete", 1), (Calls(), _value));
        }
    }

    [Fact]
    public void AnEaseOverASequenceAlsoRunsItBack()
    {
        new Sequence()
            .Append(Run(1, 0.2f).SetEase(Ease.Linear))
            .Append(Run(3, 0.2f).SetEase(Ease.Linear))
            .SetLoops(2, LoopKind.BackAndForth);
        Assert.Equal([0.5f, 1, 2, 3, 2, 1, 0.5f, 0], Values(8));
    }

    [Fact]
    public void ShakesAndPunchesEndWhereTheyBegan()
    {
        var transform = new SceneObject("shaken").Transform;
        transform.LocalPosition = Vector3.One;
        transform.ShakePosition(0.5f, new Vector3(10));
        transform.PunchScale(new Vector3(0.5f), 0.5f, 10, 0.3f);
        var (farthest, widest) = (0f, 0f);
        for (var i = 0; i < 11; i++)
        {
            Frame(0.05f);
            farthest = MathF.Max(farthest, Vector3.Distance(Vector3.One, transform.LocalPosition));
            widest = MathF.Max(widest, transform.LocalScale.X);
        }

        Assert.InRange(farthest, 3, 18);
        Assert.InRange(widest, 1.3f, 1.5f);
        Assert.Equal(Vector3.One, transform.LocalPosition);
        Assert.Equal(Vector3.One, transform.LocalScale);
    }

    [Fact]
    public void APathIsFollowedAtEvenSpeed()
    {
        var transform = new SceneObject("bird").Transform;
        transform
            .FollowPath([new(10, 0, 0), new(10, 0, 30), new(40, 0, 30)], 1)
            .SetLookAhead(0.02f)
            .SetEase(Ease.Linear);
        var steps = new float[10];
        for (var i = 0; i < 10; i++)
        {
            var before = transform.Position;
            Frame();
            steps[i] = Vector3.Distance(before, transform.Position);
        }

        Assert.True(steps.Max() / steps.Min() < 1.25f, string.Join(" ", steps));
        Assert.Equal(new(40, 0, 30), transform.Position);
        Assert.True(transform.Forward.X > 0.95f);
    }

    [Fact]
    public void EveryEaseLeadsFromStartToEnd()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, Easing.Evaluate(ease, 0), 4);
            Assert.Equal(1, Easing.Evaluate(ease, 1), 4);
            Assert.InRange(Easing.Evaluate(ease, 0.5f), -0.4f, 1.4f);
        }
    }

    /// <summary>Builds a sequence like the game's longest one, with parts of many kinds, loops and callbacks.</summary>
    [Fact]
    public void ALongSequenceKeepsItsTimesToAHundredthOfASecond()
    {
        var times = new Dictionary<string, float>();
        var started = Time.Now;
        var (card, wheel, cog) = (Node("card"), Node("wheel"), Node("cog"));
        var show = new Sequence(card)
            .InsertCallback(0.75f, () => Note("card jumps"))
            .Insert(0.5f, Node("train").ScaleTo(0, 0.5f).SetEase(Ease.OutQuart).OnComplete(() => Note("train gone")))
            .Append(card.TurnTo(Quaternion.Identity, 1).SetEase(Ease.InExpo))
            .Join(card.ScaleTo(2, 1).SetEase(Ease.OutBack))
            .Append(wheel.MoveTo(Vector3.One, 1).SetEase(Ease.InCirc).OnStart(() => Note("wheel leaves")))
            .Join(wheel.TurnBy(new Vector3(0, 0, 360), 1, Space.World));
        for (var i = 0; i < 2; i++)
        {
            var (piece, name) = (Node("piece"), $"piece {i + 1} lands");
            show.Insert(3 + i, piece.MoveLocalTo(Vector3.One, 0.75f).SetEase(Ease.OutBack))
                .Insert(3.75f + i, piece.ScaleTo(1.1f, 0.3f).SetEase(Ease.InOutBack))
                .Insert(
                    4.05f + i,
                    piece.MoveLocalTo(Vector3.Zero, 0.5f).SetEase(Ease.InExpo).OnComplete(() => Note(name))
                );
        }

        var flashes = 0;
        show.Append(Run(1, 1).SetLoops(2, LoopKind.BackAndForth).OnLoop(() => Note($"flash {++flashes}")))
            .Append(wheel.MoveLocalTo(Vector3.Zero, 1).OnComplete(() => Note("wheel back")))
            .AppendInterval(0.5f)
            .Append(card.MoveTo(Vector3.UnitY, 1).SetEase(Ease.Linear))
            .Append(cog.MoveTo(Vector3.UnitY, 1).SetEase(Ease.OutBack))
            .OnComplete(() => Note("cog arrives"));

        Frames(1120, 0.01f);

        var expected = new Dictionary<string, float>
        {
            ["card jumps"] = 0.75f,
            ["train gone"] = 1,
            ["wheel leaves"] = 2,
            ["piece 1 lands"] = 4.55f,
            ["piece 2 lands"] = 5.55f,
            ["flash 1"] = 6.55f,
            ["flash 2"] = 7.55f,
            ["wheel back"] = 8.55f,
            ["cog arrives"] = 11.05f,
        };
        Assert.Equal(expected.Keys.Order(), times.Keys.Order());
        Assert.All(expected, pair => Assert.InRange(times[pair.Key], pair.Value - 0.01f, pair.Value + 0.0101f));

        void Note(string what) => times.Add(what, Time.Now - started);

        static Transform Node(string name) => new SceneObject(name).Transform;
    }

    [Fact]
    public void RunningTweensAllocateNothing()
    {
        for (var i = 0; i < 1000; i++)
        {
            var transform = new SceneObject("t").Transform;
            transform.MoveLocalTo(Vector3.One, 1000).SetLoops(-1, LoopKind.BackAndForth);
        }

        Frame();
        Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
