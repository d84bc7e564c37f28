/*
 * Checks how a preview loads trains, how it and its trains behave when they are copied, and how it
 * answers a touch. The constructor makes an empty shop, and AddPreview places a preview in it that
 * either rolls or turns. A test then asks for a train by its ID, lets a number of frames pass for
 * the loading, and looks at ActiveTrain or at the trains found below the preview. Where a copy is
 * involved, the moment of copying matters: in the middle of a change of trains, onto an inactive
 * page, or just before the source is destroyed.
 */
using System.Numerics;
using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;

namespace Zipvale.Game.Tests.Selection;

public sealed class PreviewTests : GameTest
{
    private readonly Transform _shop;

    public PreviewTests()
    {
        CameraManager.Init();
        _shop = new SceneObject("Shop").Transform;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheCopyOfAPreviewShowsOnlyTheTrainThatItLoads(bool isRolling)
    {
        var preview = AddPreview(isRolling);
        preview.LoadTrain(eTrainIDs.TULKA, playWhistleOnLoad: false, setToUnlit: false);
        Frames(20);
        // The second train is asked for once the first has had 20 frames to arrive. Six frames
        // later the preview is still between the two, so the copy is taken at its least tidy
        // moment.
        preview.LoadTrain(eTrainIDs.OLKA, playWhistleOnLoad: false, setToUnlit: false);
        // The first train is still rolling away.
        Frames(6);

        var copy = SceneObject.Copy(preview, _shop);
        // The copy gets one frame before it is checked. It must hold none of the source's trains
        // by then, or TULKA or OLKA would stand beside WINSA at the end.
        Frame();
        Assert.Empty(TrainsIn(copy));
        copy.LoadTrain(eTrainIDs.WINSA, playWhistleOnLoad: false, setToUnlit: false);
        Frames(20);
        Assert.Equal([eTrainIDs.WINSA], TrainsIn(copy));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACopyOnAClosedPageCanBeAskedForTheOriginalsTrain(bool hasSharedStand)
    {
        var preview = AddPreview(isRolling: false);
        if (hasSharedStand)
        {
            // Moves the anchor out from under the preview, so that it is no longer among the
            // children that are copied with the preview.
            preview._rotationAnchor.SetParent(_shop);
        }

        preview.LoadTrain(eTrainIDs.TULKA, playWhistleOnLoad: false, setToUnlit: false);
        Frames(3);
        var page = new SceneObject("Page");
        // The page is closed before the copy is made and opens after LoadTrain, so the request
        // reaches a copy that is not active and has to be carried out later.
        page.SetActive(false);
        var copy = SceneObject.Copy(preview, page.Transform);
        // Without a delay, the three frames after the page opens are enough for the train to load.
        copy._delayBeforeStartingTrainLoading = 0;
        copy.LoadTrain(eTrainIDs.TULKA, playWhistleOnLoad: false, setToUnlit: false);
        page.SetActive(true);
        Frames(3);

        Assert.True(preview.ActiveTrain != null && copy.ActiveTrain != null);
        Assert.NotEqual(preview.ActiveTrain, copy.ActiveTrain);
        // The preview's camera sees no other layer.
        Assert.Equal(preview.ActiveTrain.SceneObject.Layer, copy.ActiveTrain.SceneObject.Layer);
    }

    [Theory]
    [InlineData(TouchPhase.Ended, true)]
    [InlineData(TouchPhase.Canceled, false)]
    public void ATrainWhistlesForATapButNotWhenAScreenTakesTheFinger(TouchPhase end, bool whistles)
    {
        var preview = AddPreview(isRolling: false);
        preview.LoadTrain(eTrainIDs.TULKA, playWhistleOnLoad: false, setToUnlit: false);
        Frames(3);
        var touch = new TouchEvent(0, new Vector2(300), Vector2.Zero, 0, 1, TouchPhase.Began);

        preview.OnTouchBegan(touch);
        // Both touches share one position and finger, so the phase alone decides whether the
        // whistle sounds.
        preview.OnTouchEnded(touch with { Phase = end });

        Assert.Equal(whistles, AudioManager.Instance.IsSFXPlaying(preview.ActiveTrain!.TrainSFXWhistle));
    }

    [Fact]
    public void TheCopyOfATrainKeepsItsPaintWithoutTheOriginal()
    {
        var preview = AddPreview(isRolling: false);
        preview.LoadTrain(eTrainIDs.TULKA, playWhistleOnLoad: false, setToUnlit: true);
        Frames(3);
        // The toy goes below the shop and not below the preview, so it outlives the preview that
        // is destroyed next.
        var toy = SceneObject.Copy(preview.ActiveTrain!, _shop);

        EngineObject.DestroyNow(preview.SceneObject);

        Assert.All(toy._trainRenderers, static part => Assert.False(part.SharedMaterial!.IsDestroyed));
    }

    private CharacterPreview AddPreview(bool isRolling)
    {
        // As in a scene's recipe, the preview is created when all its parts are there.
        _shop.SceneObject.SetActive(false);
        // The shop is switched off while the parts are put together, and on again before the
        // preview is returned, so callers can load a train at once.
        var preview = isRolling
            ? PreviewParts.AddRollingTrain(_shop)
            : PreviewParts.AddTurningTrain(_shop, 0, new Vector2(300), 30);
        _shop.SceneObject.SetActive(true);
        return preview;
    }

    /// <summary>Returns the engines. Their wagons are below them.</summary>
    private static IEnumerable<eTrainIDs> TrainsIn(CharacterPreview preview) =>
        preview
            .SceneObject.GetComponentsInChildren<TrainVisual>()
            .Where(static train => train.Transform.Parent!.Name is "Stand" or "Lane")
            .Select(static train => train.TrainID);
}
