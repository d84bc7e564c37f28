using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class FittingTests : WorldTest
{
    private readonly Camera _camera;

    public FittingTests()
    {
        Screen.Resize(1024, 768);
        _camera = new SceneObject("Camera").AddComponent<Camera>(static camera =>
            (camera.IsOrthographic, camera.OrthographicSize) = (true, 384)
        );
        CameraManager.Init();
        CameraManager.Instance.RegisterCamera("GUICamera", _camera, applyAspect: false);
    }

    [Theory]
    [InlineData(1024, 512, 384, 512, 384)]
    [InlineData(1792, 512, 384, 896, 384)]
    [InlineData(1792, 0, 0, 0, 0)]
    [InlineData(1792, -900, 100, -896, 100)]
    public void AnAnchoredObjectKeepsItsShareOfTheScreen(int width, float x, float y, float newX, float newY)
    {
        var sign = Place(x, y);
        sign.AddComponent<ScreenAnchor>();
        Screen.Resize(width, 768);
        Frame();
        Assert.Equal(newX, sign.Transform.Position.X, 1);
        Assert.Equal(newY, sign.Transform.Position.Y, 1);

        sign.SetActive(false);
        Assert.Equal(new Vector3(x, y, 0), sign.Transform.Position);
    }

    [Fact]
    public void AnObjectMovesOutwardsOnceWhenTheCameraSeesMore()
    {
        var sign = Place(400, 300);
        var fitted = sign.AddComponent<RepositionToResizeCam>();
        var moves = 0;
        fitted.PositionUpdated += () => moves++;
        Frame();
        Assert.Equal(new Vector3(400, 300, 0), sign.Transform.LocalPosition);

        Screen.Resize(2048, 768);
        Frames(3);
        Assert.Equal(new Vector3(800, 300, 0), sign.Transform.LocalPosition);
        Assert.Equal(1, moves);
    }

    [Fact]
    public void AnObjectWithItsOwnCameraStaysWhereItWasPlaced()
    {
        CoreServices.Set<IHardwareService>(new AndroidHardwareService(new PermissionsService()));
        var sign = Place(400, 300);
        sign.AddComponent<RepositionToResizeCam>(fitted => fitted.Camera = _camera);
        Assert.Equal(new Vector3(400, 300, 0), sign.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(typeof(ScreenAnchor))]
    [InlineData(typeof(RepositionToResizeCam))]
    [InlineData(typeof(ScaleToResolution))]
    [InlineData(typeof(ScaleToAspectRatio))]
    public void ACopyOfAFittedObjectIsNotFittedTwice(Type kind)
    {
        Screen.Resize(1600, 768);
        var sign = Place(400, 300);
        sign.AddComponent(kind);
        Frame();
        var copy = SceneObject.Copy(sign);
        Frame();
        Assert.Equal(Placement(sign), Placement(copy));

        static (Vector3, Vector3) Placement(SceneObject sign) => (sign.Transform.Position, sign.Transform.LocalScale);
    }

    [Theory]
    [InlineData(100, 110, 90, 110)]
    [InlineData(110, 100, 110, 90)]
    [InlineData(100, 100, 100, 90)]
    public void ReservedCornersStayFree(float x, float y, float newX, float newY)
    {
        CoreServices.Set<IUIService>(new UIService());
        var corner = Place(190, 190);
        var box = corner.AddComponent<BoxCollider>(static box => box.Size = new Vector3(200, 200, 1));
        corner.AddComponent<SafeAreaScreenSpaceReservation>(taken => taken._collider = box);
        var place = RepositionToResizeCam.GetUpdatedSafeAreaReservationPosition(new Vector3(x, y, 0));
        Assert.Equal(new Vector3(newX, newY, 0), place);

        corner.SetActive(false);
        place = RepositionToResizeCam.GetUpdatedSafeAreaReservationPosition(new Vector3(x, y, 0));
        Assert.Equal(new Vector3(x, y, 0), place);
    }

    [Fact]
    public void ABackgroundGrowsWithTheScreensShapeFromWhereItWasPlaced()
    {
        Screen.Resize(1365, 768);
        var meadow = Place(10, 0);
        var fitted = meadow.AddComponent<ScaleToResolution>(static fitted =>
            fitted._anchor = ScaleToResolutionAnchor.Left
        );
        fitted.Scale(1365, 768);
        Assert.Equal(1.333f, meadow.Transform.LocalScale.Y, 2);
        Assert.Equal(10 + 384 * 0.333f, meadow.Transform.LocalPosition.X, 0);
        fitted.Scale(1024, 768);
        Assert.Equal(Vector3.One, meadow.Transform.LocalScale);
        Assert.Equal(10, meadow.Transform.LocalPosition.X);

        fitted._anchor = ScaleToResolutionAnchor.None;
        meadow.Transform.LocalPosition = Vector3.Zero;
        fitted.Scale(1365, 768);
        Assert.Equal(Vector3.Zero, meadow.Transform.LocalPosition);
    }

    [Theory]
    [InlineData(true, 8 / 3f)]
    [InlineData(false, 3)]
    public void ABoxGrowsWithItsContent(bool isStretched, float expected)
    {
        var box = Place(0, 0)
            .AddComponent<ScalableBox>(box =>
            {
                (box.LeftPiece, box.MiddlePiece, box.RightPiece) = (Piece(20), Piece(30), Piece(20));
                box.StretchTexture = isStretched;
                box.DefaultSize = 500;
            });

        // The size can be set before the first frame.
        box.UpdateBoxSize(100);
        Frame();
        Assert.Equal(expected, box.MiddlePiece!.Transform.LocalScale.X, 0.001f);

        var copy = SceneObject.Copy(box);
        copy.UpdateBoxSize(100);
        Assert.Equal(expected, copy.MiddlePiece!.Transform.LocalScale.X, 0.001f);

        static SceneObject Piece(float width)
        {
            var piece = Place(0, 0);
            piece.AddComponent<MeshFilter>().SharedMesh = new Mesh
            {
                Vertices = [new(0, 0, 0), new(width, 0, 0), new(0, 9, 0)],
                Triangles = [0, 1, 2],
            };
            piece.AddComponent<MeshRenderer>().SharedMaterial = new Material("Zipvale/SpriteBlendColor");
            return piece;
        }
    }

    [Theory]
    [InlineData(AspectRatioTransform.Transformer.ClampMode.ClampToRange, 1024, 1)]
    [InlineData(AspectRatioTransform.Transformer.ClampMode.ClampToRange, 1536, 7)]
    [InlineData(AspectRatioTransform.Transformer.ClampMode.ClampToMaxOnly, 1536, 3)]
    public void ALayoutChangesBetweenTwoShapes(
        AspectRatioTransform.Transformer.ClampMode mode,
        int width,
        float expected
    )
    {
        var sign = Place(0, 0);
        sign.Transform.LocalScale = new Vector3(7);
        var transformer = new AspectRatioTransform.Transformer(new Vector2(4, 3), new Vector2(16, 9))
        {
            _clampMode = mode,
            _transformables =
            {
                new AspectRatioTransform.Transformable([sign.Transform])
                {
                    _scale = true,
                    _scaleRange = new MinMaxFloat(1, 3),
                },
            },
        };
        Screen.Resize(width, 768);
        sign.AddComponent<AspectRatioTransform>(layout => layout._transformers = [transformer]);
        Assert.Equal(expected, sign.Transform.LocalScale.X);
    }

    private static SceneObject Place(float x, float y)
    {
        var sign = new SceneObject("Sign");
        sign.Transform.Position = new Vector3(x, y, 0);
        return sign;
    }
}
