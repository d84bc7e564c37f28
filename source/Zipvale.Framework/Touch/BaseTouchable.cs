namespace Zipvale.Framework;

public enum BaseTouchableState
{
    IsActive = 0,
    IsDeactive = 1,
}

/// <summary>Base class of the touch widgets, which can be observed and disabled.</summary>
public class BaseTouchable : Subject
{
    /// <summary>
    /// A <see cref="UIButton"/> becomes active at a press, and inactive when the press fires or is cancelled.
    /// </summary>
    public BaseTouchableState State;

    /// <summary>While false, buttons refuse presses.</summary>
    public bool IsActive { get; set; } = true;

    public bool IsTouchLocked { get; set; }

    /// <summary>While true, <see cref="SetActive"/> does nothing.</summary>
    protected bool ActiveStateOverride { get; set; }

    protected int GroupKey { get; set; } = -1;

    protected int ObjKey { get; set; } = -1;

    public void SetActive(bool isActive)
    {
        if (!ActiveStateOverride)
        {
            IsActive = isActive;
        }
    }

    public bool IsActiveStateOverride() => ActiveStateOverride;

    public void SetActiveStateOverride(bool aIsOverriden) => ActiveStateOverride = aIsOverriden;

    public int GetObjKey() => ObjKey;

    public void SetObjKey(int aKey) => ObjKey = aKey;

    public int GetGroupKey() => GroupKey;

    public void SetGroupKey(int aGroupKey) => GroupKey = aGroupKey;
}
