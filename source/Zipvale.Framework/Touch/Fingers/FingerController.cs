using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A pool of finger objects, assigned to touches as they begin and released as they end.</summary>
public sealed class FingerController : Component
{
    public const int MaxFingerCount = 5;

    /// <summary>The fingers that are down and not taken yet.</summary>
    private readonly List<FingerComponent> _availableFingers = [];
    private readonly Queue<FingerComponent> _inactiveFingers = [];
    private readonly Dictionary<int, FingerComponent> _activeFingers = [];

    public bool FingerIsAvailable => _availableFingers.Count > 0;

    /// <summary>The fingers must exist even if their page is hidden at once: all screens share the pool.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        for (var i = 0; i < MaxFingerCount; i++)
        {
            _inactiveFingers.Enqueue(new SceneObject($"Finger{i}", Transform).AddComponent<FingerComponent>());
        }
    }

    protected override void Update()
    {
        base.Update();
        UpdateFingers();
    }

    public void UpdateFingers()
    {
        // This includes fingers whose end was missed, for example while the pool was disabled.
        foreach (var (id, finger) in _activeFingers)
        {
            if (!IsDown(id))
            {
                finger.OnFingerEnded();
                finger.SetInactive();
                _activeFingers.Remove(id);
                _availableFingers.Remove(finger);
                _inactiveFingers.Enqueue(finger);
            }
        }

        foreach (ref readonly var touch in Input.Touches)
        {
            if (
                touch.Phase == TouchPhase.Began
                && Input.TouchCount <= MaxFingerCount
                && !_activeFingers.ContainsKey(touch.Id)
                && _inactiveFingers.TryDequeue(out var finger)
            )
            {
                finger.SetFingerId(touch.Id);
                _availableFingers.Add(finger);
                _activeFingers.Add(touch.Id, finger);
            }
        }
    }

    /// <summary>Takes the finger that became available last.</summary>
    public FingerComponent? GetAvailableFinger() => Take(_availableFingers.Count - 1);

    /// <summary>Takes a certain finger; null when it is not available.</summary>
    public FingerComponent? GetFinger(int fingerId) =>
        Take(_availableFingers.FindLastIndex(finger => finger.FingerId == fingerId));

    public void SetFingerAvailable(FingerComponent? finger)
    {
        if (finger != null && finger.IsActive && !_availableFingers.Contains(finger))
        {
            _availableFingers.Add(finger);
            finger.SetOnFingerEnded(null);
        }
    }

    private FingerComponent? Take(int index)
    {
        if (index < 0)
        {
            return null;
        }

        var finger = _availableFingers[index];
        _availableFingers.RemoveAt(index);
        (finger.Transform.LocalRotation, finger.Transform.LocalScale) = (Quaternion.Identity, Vector3.One);
        return finger;
    }

    private static bool IsDown(int fingerId)
    {
        foreach (ref readonly var touch in Input.Touches)
        {
            if (touch.Id == fingerId && touch.Phase is not (TouchPhase.Ended or TouchPhase.Canceled))
            {
                return true;
            }
        }

        return false;
    }
}
