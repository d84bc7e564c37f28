using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Flow;

public sealed class CameraManagerTests : WorldTest
{
    /// <summary>A size of 100 means that the calculation does not change the camera's own size.</summary>
    [Theory]
    [InlineData(CameraDimension.Width, 1024, 768, 1.3333f, 288, 0, 0, 1, 1)]
    [InlineData(CameraDimension.Width, 2400, 1080, 1.7778f, 100, 0.1f, 0, 0.8f, 1)]
    [InlineData(CameraDimension.Width, 768, 1024, 1.3333f, 288, 0, 0.21875f, 1, 0.5625f)]
    [InlineData(CameraDimension.Height, 1500, 1000, 1.5f, 100, 0, 0, 1, 1)]
    [InlineData(CameraDimension.Height, 2400, 1080, 1.7778f, 100, 0.1f, 0, 0.8f, 1)]
    [InlineData(CameraDimension.Height, 768, 1024, 1.3333f, 288, 0, 0.21875f, 1, 0.5625f)]
    public void CamerasFitTheScreenWithinTheLimits(
        CameraDimension fitTo,
        int screenWidth,
        int screenHeight,
        float aspect,
        float size,
        float x,
        float y,
        float width,
        float height
    )
    {
        Resources.Register(
            "Prefabs/Cameras/CameraAspect",
            () =>
                DataAsset.Create<CameraAspect>(limits =>
                {
                    limits._fitTo = fitTo;
                    (limits._screenSizeWidest, limits._screenSizeTallest) = (new Vector2(4, 3), new Vector2(16, 9));
                })
        );
        Screen.Resize(screenWidth, screenHeight);
        var calculator = new CameraSizeCalculator();
        calculator.CalculateAspect();
        Resources.Withdraw("Prefabs/Cameras/CameraAspect");
        var camera = new SceneObject("Camera").AddComponent<Camera>(static camera => camera.OrthographicSize = 100);
        calculator.ApplyAspect(camera);

        Assert.Equal(aspect, camera.Aspect, 0.001f);
        Assert.Equal(size, camera.OrthographicSize, 0.1f);
        var view = camera.Viewport;
        Assert.Equal(new Vector4(x, y, width, height), new Vector4(view.X, view.Y, view.Width, view.Height), Near);
    }

    [Fact]
    public void CamerasAreKnownByTheirNames()
    {
        var manager = CameraManager.Instance;
        Logged.Clear();
        var first = Add("First", 5);
        Add("First", 0);
        manager.RegisterCamera("", first, applyAspect: false);
        Assert.Same(first, manager["First"]);
        Assert.Null(manager["Second"]);
        manager.UnregisterCamera("Second");
        Assert.Equal(
            [
                "Error: Camera with this name already exists!",
                "Error: Cannot register a camera with a null or empty string name.",
                "Error: Camera is not registered",
                "Warning: Camera already removed!",
            ],
            Logged
        );

        Add("Second", -1);
        var above = new SceneObject("Above", typeof(Camera), typeof(DepthModifier)).GetComponent<Camera>()!;
        Assert.Equal(6, above.Depth);
        manager.SetAllCamerasEnabled(false, ["First"]);
        Assert.Equal((true, false), (first.IsEnabled, manager["Second"]!.IsEnabled));

        static Camera Add(string name, float depth)
        {
            var camera = new SceneObject(name).AddComponent<Camera>(camera => camera.Depth = depth);
            camera.AddComponent<ManagedCamera>(managed => managed.CameraName = name);
            return camera;
        }
    }

    [Fact]
    public void ANameStandsForTheNextScreensCameraWhenItsOwnIsGone()
    {
        var cameras = Enumerable
            .Range(0, 3)
            .Select(static _ => new SceneObject("Screen").AddComponent<Camera>())
            .ToArray();
        foreach (var camera in cameras)
        {
            camera.AddComponent<ManagedCamera>(static managed => managed.CameraName = "Map");
        }

        EngineObject.DestroyNow(cameras[1].SceneObject);
        Assert.Same(cameras[0], CameraManager.Instance["Map"]);
        EngineObject.DestroyNow(cameras[0].SceneObject);
        Assert.Same(cameras[2], CameraManager.Instance["Map"]);
    }

    [Fact]
    public void ANameIsFreeOnceItsCameraIsDestroyed()
    {
        var first = new SceneObject("Lake").AddComponent<Camera>();
        CameraManager.Instance.RegisterCamera("Lake", first, applyAspect: false);
        EngineObject.DestroyNow(first);
        var second = new SceneObject("Lake").AddComponent<Camera>();
        CameraManager.Instance.RegisterCamera("Lake", second, applyAspect: false);
        Assert.Same(second, CameraManager.Instance["Lake"]);
    }

    [Fact]
    public void ASizeThatWasSetIsKeptWhenTheWindowChanges()
    {
        const string Path = "Prefabs/Cameras/CameraAspect";
        Resources.Register(
            Path,
            static () =>
                DataAsset.Create<CameraAspect>(static limits =>
                    (limits._screenSizeWidest, limits._screenSizeTallest) = (new Vector2(4, 3), new Vector2(16, 9))
                )
        );
        var manager = CameraManager.Instance;
        Resources.Withdraw(Path);
        var camera = manager.MainCamera = new SceneObject("Camera").AddComponent<Camera>();
        manager.RegisterCamera("Camera", camera, applyAspect: true);
        Screen.Resize(1024, 768);
        Frame();
        Assert.Equal(288, camera.OrthographicSize);

        manager.ChangeOrthographicSize(320);
        Screen.Resize(1200, 800);
        Frame();
        Assert.Equal((320, 1.5f), (camera.OrthographicSize, camera.Aspect));

        manager.RecalculateAspect();
        Screen.Resize(1024, 768);
        Frame();
        Assert.Equal(288, camera.OrthographicSize);
    }

    private static bool Near(Vector4 a, Vector4 b) => Vector4.Distance(a, b) < 0.001f;
}
