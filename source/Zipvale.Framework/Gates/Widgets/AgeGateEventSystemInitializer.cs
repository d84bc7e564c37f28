using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Sets the control that the arrow keys select first.</summary>
public sealed class AgeGateEventSystemInitializer : Component
{
    internal Selectable? _defaultFirstSelected;
    internal EventSystem? _eventSystem;
    internal Selectable? _shapeGateFirstSelected;

    /// <summary>
    /// Nothing is selected before an arrow key is pressed. Otherwise a key still held from the game could press a
    /// button.
    /// </summary>
    public void Initialize(AgeGateChallengeType type)
    {
        var first = type == AgeGateChallengeType.Shape ? _shapeGateFirstSelected : _defaultFirstSelected;
        if (first != null)
        {
            _eventSystem.OrNull()?.FirstByKeys.Insert(0, first);
        }
    }
}
