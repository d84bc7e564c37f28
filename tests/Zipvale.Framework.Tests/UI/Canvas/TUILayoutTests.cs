/*
 * Checks the components that size, fold and fade parts of a canvas, and the style asset that
 * colours them. Each test builds a small tree of boxes, adds the component with its fields set,
 * and reads sizes or states after some frames. Several checks run in the middle of an animation,
 * so their frame counts belong to its duration.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.UI;

public sealed class TUILayoutTests : CanvasTest
{
    [Theory]
    [InlineData(4096)]
    [InlineData(1023)]
    public void ASectionOpensToItsContentAndClosesAgain(int megabytes)
    {
        CoreServices.Set<IHardwareService>(
            new HardwareService(new PermissionsService()) { SystemMemorySize = megabytes }
        );
        var events = new SceneObject("Events").AddComponent<TUIEventSystem>();
        var fold = Box(parent: Box().AddComponent<ColumnLayout>())
            .AddComponent<ColumnLayout>()
            .AddComponent<CanvasElementEvents>();
        // A height with a fraction shows whether the section ends exactly at its content's height
        // and not at a rounded one.
        var content = Box(parent: fold).AddComponent<LayoutElement>(static element => element.PreferredHeight = 77.7f);
        var element = fold.AddComponent<TUIExpandableLayoutElement>(element =>
            (element._matchContentHeight, element._toggleObjects) = (true, [content.SceneObject])
        );
        var toggle = Control<TUIToggleButton>(500);
        fold.AddComponent<TUIExpandableSection>(section => (section._expandable, section._toggle) = (element, toggle));
        var opened = 0;
        element.Opened += () => opened++;
        toggle.Select();
        Frames(3);
        Assert.False(content.SceneObject.IsActive);
        // Folding the content at the start must not take the selection away from the toggle.
        Assert.Same(toggle.SceneObject, events.Selected);

        toggle.IsOn = true;
        // Opening starts from a height of 0 and does not jump within the call that switches the
        // toggle.
        Assert.Equal(0, element.PreferredHeight);
        Frames(2);
        // With 1023 megabytes the section is already open after two frames; with 4096 it is still
        // moving.
        Assert.Equal(megabytes == 1023, element.IsOpen());
        Frames(3);
        Assert.Equal((1, 77.7f, true), (opened, fold.RectTransform.Size.Y, content.SceneObject.IsActive));

        toggle.IsOn = false;
        Frames(6);
        // Once the section is closed, three idle frames must not cause another layout pass.
        var passes = CanvasLayout.PassCount;
        Frames(3);
        Assert.Equal((true, false, passes), (element.IsClosed(), content.SceneObject.IsActive, CanvasLayout.PassCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASectionWhoseToggleIsOnStartsUnfolded(bool hasLayout)
    {
        var fold = Box(parent: Box().AddComponent<ColumnLayout>());
        if (hasLayout)
        {
            fold.AddComponent<ColumnLayout>();
        }

        var content = Box(parent: fold).AddComponent<LayoutElement>(static element => element.PreferredHeight = 77.7f);
        var element = fold.AddComponent<TUIExpandableLayoutElement>(element =>
            (element._matchContentHeight, element._toggleObjects) = (true, [content.SceneObject])
        );
        // Only the index matters here, so empty sprites will do: 1 stands for unfolded and 0 for
        // folded.
        var arrow = fold.AddComponent<SpriteSwapper>(static arrow => arrow._sprites = [null, null]);
        var toggle = Control<TUIToggleButton>(500, author: static toggle => toggle.IsOn = true);
        fold.AddComponent<TUIExpandableSection>(section =>
            (section._expandable, section._toggle, section._stateIndicator) = (element, toggle, arrow)
        );
        Frames(5);
        Assert.Equal((true, 77.7f, 1), (element.IsOpen(), fold.Size.Y, arrow._index));

        // The second time, code switches the toggle while the section is hidden.
        foreach (var isHidden in new[] { false, true })
        {
            // Changes nothing in the first round; in the second it opens the section again, so
            // that there is something to close.
            toggle.IsOn = true;
            Frames(5);
            fold.SceneObject.SetActive(!isHidden);
            // While hidden, the section cannot animate, so it has to catch up with the toggle when
            // it is shown again.
            toggle.IsOn = false;
            fold.SceneObject.SetActive(true);
            Frames(5);
            Assert.Equal((true, 0, 0), (element.IsClosed(), fold.Size.Y, arrow._index));
        }
    }

    /// <summary>
    /// With a picture, the spacing of 20 leaves 980, shared 3 to 1 as 735 and 245, and the height
    /// is half the left width. Without one, the right side gets the full 1000. Its height of 245
    /// agrees with two boxes side by side, each (1000 - 20) / 2 = 490 wide and half as high.
    /// </summary>
    [Theory]
    [InlineData(true, 735, 245, 367.5f)]
    [InlineData(false, 0, 1000, 245)]
    public void ASplitRowSharesItsWidth(bool hasLeft, float leftWidth, float rightWidth, float height)
    {
        var row = Box(0, 0, 1000);
        var (left, right) = (Box(parent: row), Box(parent: row));
        var picture = Box(parent: left);
        // Only the picture is hidden, not the left side itself, so the row must look at the
        // children to give that side no width.
        picture.SceneObject.SetActive(hasLeft);
        row.AddComponent<SplitLayoutGroup>(split =>
        {
            (split.Spacing, split._defaultInverseRatio, split._parentRect) = (20, 0.5f, row);
            (split._leftTransform, split._rightTransform) = (left, right);
            (split._leftChildren, split._rightChildren) = ([picture], [Box(parent: right), Box(parent: right)]);
        });
        Frame();

        Assert.Equal((new Vector2(leftWidth, height), new Vector2(rightWidth, height)), (left.Size, right.Size));
    }

    /// <summary>
    /// Frozen means disabled. The default mask covers the layouts, and the two flags choose between
    /// the object's own and its child's. The last case selects both objects, but its mask matches
    /// neither layout, so both go on running.
    /// </summary>
    [Theory]
    [InlineData(LayoutComponentMask.Default, false, true, false, true)]
    [InlineData(LayoutComponentMask.Default, true, false, true, false)]
    [InlineData(LayoutComponentMask.CanvasScaling, true, true, true, true)]
    public void AFinalizerFreezesWhatItIsSetTo(
        LayoutComponentMask mask,
        bool children,
        bool self,
        bool ownRuns,
        bool childRuns
    )
    {
        var own = Box().AddComponent<ColumnLayout>();
        var child = Box(parent: own).AddComponent<RowLayout>();
        own.AddComponent<LayoutFinalizer>(finalizer =>
            (finalizer._componentsMask, finalizer._includeChildren, finalizer._includeSelf) = (mask, children, self)
        );
        Frame();

        Assert.Equal((ownRuns, childRuns), (own.IsEnabled, child.IsEnabled));
    }

    [Fact]
    public void GridCellsShareTheWidthUntilTheScalerRests()
    {
        var grid = Box()
            .AddComponent<GridLayout>(static grid => (grid.ColumnCount, grid.Spacing) = (4, new Vector2(10)));
        var scaler = grid.AddComponent<GridCellScaler>(scaler => scaler._parentRect = grid.RectTransform);
        grid.RectTransform.SetSize(Axis.Horizontal, 800);
        // Cells and gaps grow by the same factor of 1.8, and 4 * 180 + 3 * 18 = 774 still fits
        // into 800. No frame is needed after the change of width.
        Assert.Equal((new Vector2(180), new Vector2(18)), (grid.CellSize, grid.Spacing));

        scaler.IsEnabled = false;
        // Disabling the scaler puts back the size that the cells had before.
        Assert.Equal(new Vector2(100), grid.CellSize);
    }

    [Fact]
    public void AnInterruptedFadeNeverSwitchesTouches()
    {
        var image = Box().AddComponent<TUIImage>();
        var fader = image.AddComponent<GraphicFader>(fader =>
            (fader._targetGraphics, fader._isVisibleOnCreate) = ([image], false)
        );
        fader.FadeIn();
        Frames(2);
        Assert.InRange(fader.GetAlpha(), 0.1f, 0.9f);

        fader.FadeOut();
        Frames(2);
        // The first fade was cut short, so its end must not switch touches on. Likewise, the fade
        // out below is interrupted and must not switch them off later.
        Assert.False(image.IsRaycastTarget);
        fader.FadeIn();
        Frames(4);
        Assert.Equal((1, true), (image.Color.A, image.IsRaycastTarget));
    }

    [Fact]
    public void AStyleDerivesItsSchemeAndOwnsItsMaterial()
    {
        var red = new Color(1, 0, 0);
        var style = DataAsset.Create<TUIStyleResource>(style =>
            (style.PrimaryColor, style.GrayscaleShader) = (red, Shader.Find("Zipvale/Grayscale"))
        );
        style.GenerateColorSchemeFromPrimaryColor();
        // The pressed colour lies halfway between the primary colour and white: red stays 1, while
        // green and blue go from 0 to 0.5.
        Assert.Equal(
            (Color.Black, new Color(1, 0.5f, 0.5f)),
            (style.ButtonTextColors.Normal, style.ToggleButtonColors.Pressed)
        );
        Assert.Equal((Color32)red.Darken(0.5f), style.GrayscaleColors.OutlineColor);

        // Fetched before the style is destroyed, because the check below needs the material to see
        // that it goes with its owner.
        var material = style.GrayscaleMaterial!;
        Assert.True(material.IsKeywordOn("USE_GRAYSCALE_COLORING"));
        EngineObject.DestroyNow(style);
        Assert.True(material.IsDestroyed);
    }
}
