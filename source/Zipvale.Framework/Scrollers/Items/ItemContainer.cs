using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

public enum ItemContainerTouchStates
{
    TouchStart = 0,
    TouchMove = 1,
    TouchEnd = 2,
    TouchFail = 3,
}

public enum ItemContainerTouchSubStates
{
    TouchFail = 0,
    TouchTap = 1,
    TouchDrag = 2,
}

/// <summary>
/// A place in a scrolling row that shows one item at a time. It takes the touches on the item, notifies the scroller of
/// taps, and passes on what the buttons inside the item report.
/// </summary>
public class ItemContainer : SubjectObserver, ITouchable
{
    /// <summary>The camera that shows the item; the GUI camera by default.</summary>
    internal Camera? AssignedCamera;

    internal AudioClip? SfxTouchBegin;
    internal AudioClip? SfxTouchEnded;
    internal AudioClip? SfxTap;
    internal bool IsVertical;
    internal string ItemID = "";

    private bool _detectButtons;
    private BaseItemController? _scrollController;
    private ScrollDataItem? _scrollDataItem;

    [Stored]
    private TouchPriority _touchPriority = TouchPriority.Interface6;

    [Stored]
    private bool _handleMultipleTouch = true;
    private Vector2 _touchBeginPosition;

    /// <summary>
    /// The local position and scale added by the feedback, to be removed again, even if the row has shrunk since.
    /// </summary>
    private (Vector3 Position, Vector3 Scale)? _feedback;

    /// <summary>Whether buttons inside the item get touches; the container then does not swallow them.</summary>
    public bool DetectButtons
    {
        get => _detectButtons;
        set
        {
            _detectButtons = value;
            if (TouchableComponent is not null)
            {
                TouchableComponent.GetTouchHandler().SwallowsTouches = !value;
            }
        }
    }

    /// <summary>The row's controller, which observes this container.</summary>
    public BaseItemController? ScrollController
    {
        get => _scrollController;
        set
        {
            if (_scrollController != null)
            {
                UnregisterObserver(_scrollController);
            }

            _scrollController = value;
            if (value != null)
            {
                RegisterObserver(value);
            }
        }
    }

    /// <summary>The item that is shown. The container observes the buttons in it.</summary>
    public ScrollDataItem? ScrollDataItem
    {
        get => _scrollDataItem;
        set
        {
            if (value != _scrollDataItem)
            {
                if (value != null)
                {
                    OnScrollDataItemChanged(value);
                }

                OnItemChanged(_scrollDataItem, value);
                _scrollDataItem = value;
            }

            ObserveButtons();
        }
    }

    public TouchPriority TouchPriority
    {
        set
        {
            _touchPriority = value;
            if (TouchableComponent is not null)
            {
                UnregisterTouchComponent();
                RegisterTouchComponent();
            }
        }
    }

    public bool HandleMultipleTouch
    {
        set => _handleMultipleTouch = value;
    }

    /// <summary>The scene object that shows the item. It belongs to <see cref="ScrollDataItem"/>.</summary>
    public SceneObject? Item { get; set; }

    /// <summary>
    /// How far a touch may move and still be a tap; 0 = any distance. It is the average of the movement's shares of the
    /// screen's width and height, so 0.05 allows a tenth of the width.
    /// </summary>
    public float MoveThreshold { get; set; }

    public Vector3 CurrentTouchedPosition { get; set; }

    public ItemContainerTouchStates TouchState { get; set; } = ItemContainerTouchStates.TouchEnd;

    public ItemContainerTouchSubStates TouchSubState { get; set; }

    /// <summary>While true, the container takes no touches.</summary>
    public bool IsAnimating { get; set; }

    public Vector3 FeedbackPositionOffset { get; set; }

    public Vector3 FeedbackScaleOffset { get; set; }

    /// <summary>The offset from the finger to the container when the touch began.</summary>
    protected Vector3 OffSet { get; private set; }

    protected Vector3 ScreenPoint { get; private set; }

    protected Vector3 LastTouchedPosition { get; private set; }

    protected TouchableComponent? TouchableComponent { get; private set; }

    public bool IsTapping() =>
        TouchState == ItemContainerTouchStates.TouchStart && TouchSubState == ItemContainerTouchSubStates.TouchFail;

    public bool CanTouchStart() =>
        !IsAnimating && TouchState != ItemContainerTouchStates.TouchMove && IsRowReadyForInput();

    public bool CanTouchMove() =>
        !IsAnimating && ScrollItemAssetManager.Instance.IsUnlocked(ItemID) && IsRowReadyForInput();

    public bool CanTouchEnd() =>
        !IsAnimating && (_scrollController == null || !_scrollController.IsItemControllerMoved);

    public virtual bool OnTouchBegan(TouchEvent evt)
    {
        if (!CanTouchStart() || TouchState == ItemContainerTouchStates.TouchStart)
        {
            return false;
        }

        TouchState = ItemContainerTouchStates.TouchStart;
        _touchBeginPosition = evt.Position;
        if (AssignedCamera != null)
        {
            LastTouchedPosition = AssignedCamera.ScreenToWorld(new Vector3(evt.Position, 0));
            ScreenPoint = AssignedCamera.WorldToScreen(Transform.Position);
            OffSet = Transform.Position - AssignedCamera.ScreenToWorld(new Vector3(evt.Position, ScreenPoint.Z));
            CurrentTouchedPosition = LastTouchedPosition;
        }

        AddTappedFeedback();
        NotifyObservers(null);
        return true;
    }

    public virtual void OnTouchMoved(TouchEvent evt)
    {
        RemoveTappedFeedback();
        if (MoveThreshold <= 0)
        {
            return;
        }

        var share = Vector2.Abs(_touchBeginPosition - evt.Position) / new Vector2(Screen.Width, Screen.Height);
        if ((share.X + share.Y) / 2 > MoveThreshold && CanTouchMove())
        {
            TouchState = ItemContainerTouchStates.TouchMove;
            FollowFinger(evt);
        }
    }

    public virtual void OnTouchEnded(TouchEvent evt)
    {
        RemoveTappedFeedback();
        FollowFinger(evt);
        if (CanTouchEnd())
        {
            CheckEndTapAction(evt);
        }

        TouchState = ItemContainerTouchStates.TouchEnd;
        if (evt.Phase == TouchPhase.Canceled)
        {
            TouchSubState = ItemContainerTouchSubStates.TouchFail;
        }

        NotifyObservers(null);
        ResetTouchStates();
    }

    /// <summary>Detects a tap, which must end on the container, with no other finger on it.</summary>
    public virtual void CheckEndTapAction(TouchEvent evt)
    {
        if (TouchManager.IsInstanceNull || TouchableComponent is null || !IsTapping())
        {
            return;
        }

        var isTapped = false;
        foreach (var (finger, _) in TouchableComponent.GetTouchHandler().ClaimedTouches)
        {
            if (TouchManager.Instance.IsFingerOver(finger, SceneObject))
            {
                if (finger != evt.FingerId)
                {
                    return;
                }

                isTapped = true;
            }
        }

        if (isTapped && evt.Phase != TouchPhase.Canceled)
        {
            PlayTapSFX();
            TouchSubState = ItemContainerTouchSubStates.TouchTap;
        }
    }

    public virtual void PlayTapSFX()
    {
        if (SfxTap != null)
        {
            AudioManager.Instance.PlaySFX(SfxTap);
        }
    }

    public virtual void ResetTouchStates()
    {
        TouchState = ItemContainerTouchStates.TouchFail;
        TouchSubState = ItemContainerTouchSubStates.TouchFail;
    }

    /// <summary>Moves and enlarges the item while it is touched.</summary>
    public void AddTappedFeedback()
    {
        if (!DetectButtons && _feedback is null)
        {
            var place = Transform.LocalPosition;
            Transform.Position += FeedbackPositionOffset;
            Transform.LocalScale += FeedbackScaleOffset;
            _feedback = (Transform.LocalPosition - place, FeedbackScaleOffset);
        }
    }

    public void RemoveTappedFeedback()
    {
        if (_feedback is var (position, scale))
        {
            _feedback = null;
            Transform.LocalPosition -= position;
            Transform.LocalScale -= scale;
        }
    }

    /// <summary>Gives the displayed object back to the item that owns it.</summary>
    public void AssignItemAsScrollDataItemChild()
    {
        ReleaseMovedItem();
        if (_scrollDataItem != null && _scrollDataItem.Picture.OrNull() is { } picture)
        {
            picture.Transform.SetParent(_scrollDataItem.Transform, keepWorldPlacement: false);
        }
    }

    /// <summary>Forgets an object that is no longer in this container, because other code has moved it.</summary>
    internal void ReleaseMovedItem()
    {
        if (Item != null && Item.Transform.Parent != Transform)
        {
            _scrollDataItem.OrNull()?.Lent = Item;
            Item = null;
        }
    }

    public void RegisterTouchComponent()
    {
        TouchableComponent = new TouchableComponent(this, !DetectButtons);
        TouchableComponent.GetTouchHandler().HandleMultipleTouch = _handleMultipleTouch;
        TouchableComponent.RegisterTouchComponent(_touchPriority);
    }

    public void UnregisterTouchComponent()
    {
        TouchableComponent?.UnregisterTouchComponent();
        TouchableComponent = null;
    }

    /// <summary>Passes on the events of the item's buttons, but cancels them while the row takes no touches.</summary>
    public override void OnNotify(ISubject subject, object? args)
    {
        if (!DetectButtons || subject is not UIButton button || args is not ButtonComponentState)
        {
            return;
        }

        var isAllowed = button.ButtonComponentState switch
        {
            ButtonComponentState.ButtonDown => CanTouchStart(),
            ButtonComponentState.ButtonUp => CanTouchMove(),
            ButtonComponentState.ButtonFire => CanTouchEnd(),
            ButtonComponentState.ButtonCancel => true,
            _ => (bool?)null,
        };
        if (isAllowed == true)
        {
            NotifyObservers(button);
        }
        else if (isAllowed == false)
        {
            button.CancelButton();
        }
    }

    protected override void Start()
    {
        base.Start();
        if (AssignedCamera == null)
        {
            AssignedCamera = CameraManager.Instance.GUICamera;
        }

        RegisterTouchComponent();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UnregisterTouchComponent();
        _scrollController = null;
        _scrollDataItem = null;
        Item = null;
    }

    protected virtual void OnItemChanged(ScrollDataItem? oldItem, ScrollDataItem? newItem) { }

    protected virtual void OnScrollDataItemChanged(ScrollDataItem dataItem) { }

    private bool IsRowReadyForInput() =>
        _scrollController == null
        || !_scrollController.IsItemControllerMoved
        || _scrollController.AllowInputOnControllerMove;

    private protected void FollowFinger(TouchEvent evt)
    {
        if (AssignedCamera != null)
        {
            CurrentTouchedPosition = AssignedCamera.ScreenToWorld(new Vector3(evt.Position, 0));
        }
    }

    private void ObserveButtons()
    {
        foreach (var subject in SubjectsList)
        {
            if (subject != null)
            {
                subject.UnregisterObserver(this);
            }
        }

        SubjectsList.Clear();
        if (_scrollDataItem != null && _scrollDataItem.Picture.OrNull() is { } picture)
        {
            using var buttons = TemporaryList<UIButton>.Rent();
            picture.GetComponentsInChildren(buttons.Items, includeInactive: true);
            foreach (var button in buttons.Items)
            {
                SubjectsList.Add(button);
            }
        }

        RegisterSubjectsList();
    }
}
