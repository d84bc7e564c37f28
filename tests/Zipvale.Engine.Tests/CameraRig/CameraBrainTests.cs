using System.Numerics;

namespace Zipvale.Engine.Tests.CameraRig;

public class CameraBrainTests : WorldTest
{
    private readonly Transform _train;
    private readonly StateDrivenCamera _choice;
    private readonly Camera _camera;
    private readonly CameraBrain _brain;

    public CameraBrainTests()
    {
        _train = new SceneObject("Train").Transform;
        _choice = new SceneObject("Cameras").AddComponent<StateDrivenCamera>();
        _camera = new SceneObject("Camera").AddComponent<Camera>();
        var states = new AnimationController("Cameras");
        foreach (var name in new[] { "AHEAD", "BEHIND", "ABOVE", "NOWHERE" })
        {
            states.AddState(name);
        }

        _choice.Animator = _choice.AddComponent<Animator>(animator => animator.Controller = states);
        _choice.DefaultBlend = new CameraBlend("", "", Ease.Linear, 1);
        _brain = _camera.AddComponent<CameraBrain>(brain => brain.Source = _choice);
    }

    private Vector3 Place => _camera.Transform.Position;

    private VirtualCamera Add(string name, Vector3 offset, float fieldOfView = 60)
    {
        var camera = new SceneObject(name, _choice.Transform).AddComponent<VirtualCamera>();
        (camera.FollowTarget, camera.LookAtTarget, camera.FollowOffset) = (_train, _train, offset);
        camera.FieldOfView = fieldOfView;
        return camera;
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    [Fact]
    public void StatesChooseTheCameraAndTheListItsBlend()
    {
        Add("AHEAD", new Vector3(0, 0, 100), 40);
        Add("BEHIND", new Vector3(0, 0, -50), 60);
        Add("ABOVE", new Vector3(0, 80, 10));
        _choice.Blends.Add(new CameraBlend("BEHIND", "AHEAD", Ease.Linear, 0));
        _choice.Blends.Add(new CameraBlend("", "ABOVE", Ease.Linear, 0.2f));

        Frame();
        AssertNear(new Vector3(0, 0, 100), Place);

        _choice.Animator!.Play("BEHIND");
        Frame();
        AssertNear(new Vector3(0, 0, 100), Place);
        Frames(5);
        Assert.Equal(75, Place.Length(), 0.1);
        Assert.Equal(50, _camera.FieldOfView, 0.1);
        Frames(5);
        AssertNear(new Vector3(0, 0, -50), Place);
        Assert.False(_brain.IsBlending);

        _choice.Animator.Play("AHEAD");
        Frame();
        AssertNear(new Vector3(0, 0, 100), Place);

        _choice.Animator.Play("NOWHERE");
        Frame();
        AssertNear(new Vector3(0, 0, 100), Place);

        _choice.Animator.Play("ABOVE");
        Frames(3);
        AssertNear(new Vector3(0, 80, 10), Place);
    }

    [Fact]
    public void BlendsSwingRoundTheTrainAndGoOnSmoothlyWhenInterrupted()
    {
        Add("AHEAD", new Vector3(30, 0, 100));
        Add("BEHIND", new Vector3(0, 0, -100));
        Add("ABOVE", new Vector3(0, 90, 40));
        Frame();
        var last = Place;
        for (var frame = 0; frame < 120; frame++)
        {
            if (frame is 0 or 30 or 50)
            {
                _choice.Animator!.Play(frame == 30 ? "ABOVE" : "BEHIND");
            }

            // Meanwhile the train turns, as on a curve.
            _train.Rotate(new Vector3(0, 0.5f, 0));
            Frame(1 / 60f);
            Assert.InRange(Vector3.Distance(last, Place), 0, 12);
            Assert.InRange(Place.Length(), 90, 110);
            Assert.InRange(_camera.Transform.Forward.AngleTo(-Place), 0, 0.1f);
            last = Place;
        }

        AssertNear(_train.PointToWorld(new Vector3(0, 0, -100)), Place);
    }

    [Fact]
    public void TargetsHungBelowAnotherObjectCountInTheSameFrame()
    {
        var camera = Add("AHEAD", new Vector3(0, 5, 10));
        camera.FollowDamping = new Vector3(0.2f);
        Frame();
        var other = new SceneObject("Other train").Transform;
        other.Position = new Vector3(500, 0, 0);
        _train.SetParent(other, keepWorldPlacement: false);
        camera.Snap();
        Frame();
        AssertNear(new Vector3(500, 5, 10), Place);

        // The camera lags behind, then catches up.
        other.Position += new Vector3(0, 0, 40);
        Frame();
        Assert.InRange(Place.Z, 20, 40);
        Frames(20);
        AssertNear(new Vector3(500, 5, 50), Place);
    }

    [Fact]
    public void DolliesRunInLengthsOfTheirPath()
    {
        var path = new SceneObject("Path").AddComponent<DollyPath>();
        path.Transform.Position = new Vector3(0, 10, 0);
        path.Points = [Vector3.Zero, new(30, 0, 0), new(40, 0, 0)];
        var dolly = Add("AHEAD", Vector3.Zero).AddComponent<TrackedDolly>();
        dolly.Path = path;

        Assert.Equal(40, path.Length, 0.1);
        Assert.Equal(2, path.MaxPosition);
        AssertNear(new Vector3(30, 10, 0), path.PointAt(1));
        foreach (var ratio in new[] { 0, 0.25f, 0.5f, 1, 7 })
        {
            dolly.PathPosition = ratio * path.Length;
            Frame();
            Assert.Equal(Math.Min(ratio, 1) * 40, Place.X, 0.2);
        }

        path.IsLooped = true;
        Assert.Equal(3, path.MaxPosition);
        AssertNear(path.PointAt(0), path.PointAt(3));
    }

    [Theory]
    [InlineData(50, 3, 100, 90)]
    [InlineData(500, 3, 100, 11.42)]
    [InlineData(50, 3, 70, 70)]
    [InlineData(5000, 62, 70, 62)]
    [InlineData(5000, 75, 75, 75)]
    public void FollowZoomKeepsTheTargetsSizeWithinLimits(float distance, float min, float max, float expected)
    {
        var zoom = Add("AHEAD", new Vector3(0, 0, distance)).AddComponent<FollowZoom>();
        (zoom.VisibleHeight, zoom.MinFieldOfView, zoom.MaxFieldOfView) = (100, min, max);
        Frame();
        Assert.Equal(expected, _camera.FieldOfView, 0.01);
    }

    [Fact]
    public void ADampedAimDoesNotLagBehindInABend()
    {
        var camera = Add("AHEAD", new Vector3(0, 0, 100));
        (camera.LookAtDamping, camera.LookAtOffset) = (0.2f, new Vector3(10, 0, 0));
        for (var frame = 0; frame < 60; frame++)
        {
            _train.Rotate(new Vector3(0, 2, 0));
            _train.Position += _train.Forward * 4;
            Frame(1 / 60f);
        }

        var aim = _train.PointToWorld(new Vector3(10, 0, 0)) - Place;
        Assert.InRange(_camera.Transform.Forward.AngleTo(aim), 0, 0.1f);
    }

    [Theory]
    [InlineData(2, 60)]
    [InlineData(1.5f, 60)]
    [InlineData(0.75f, 98.21f)]
    public void ANarrowPictureShowsAsMuchToTheSides(float aspect, float expected)
    {
        Add("AHEAD", new Vector3(0, 0, 100)).MinAspect = 1.5f;
        _camera.Aspect = aspect;
        Frame();
        Assert.Equal(expected, _camera.FieldOfView, 0.01);
    }
}
