/*
 * Tells whether an aspect ratio lies within a range, and applies a set of allowed orientations to
 * the screen. OnBeforeStore fills in a profile without a name and removes the automatic mode from
 * its list, so that Apply finds only concrete orientations there.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Lets the device turn freely among some orientations, for a range of aspect ratios.</summary>
public sealed class ScreenAspectProfile : IScreenAspectProfile
{
    private static readonly ScreenOrientation[] s_orientations =
    [
        ScreenOrientation.LandscapeLeft,
        ScreenOrientation.LandscapeRight,
        ScreenOrientation.Portrait,
        ScreenOrientation.PortraitUpsideDown,
    ];

    internal string? _name;
    internal List<ScreenOrientation>? _autoRotateOrientations;
    internal float _minAspectRatio;
    internal float _maxAspectRatio = 3;

    public void Apply()
    {
        // A null list leaves the rotation permissions as they are, while an empty one forbids all
        // four orientations.
        if (_autoRotateOrientations is { } allowed)
        {
            foreach (var orientation in s_orientations)
            {
                Screen.AllowRotation(orientation, allowed.Contains(orientation));
            }

            // The first entry is requested before automatic rotation takes over, so the order of
            // the list matters.
            if (allowed.Count > 0)
            {
                Screen.RequestedOrientation = allowed[0];
            }
        }

        Screen.RequestedOrientation = ScreenOrientation.AutoRotation;
    }

    /// <summary>
    /// Both ends belong to the range: with 0 and 3, an aspect of 3 applies and 3.1 does not.
    /// </summary>
    public bool IsApplicable(float aspect) => _minAspectRatio <= aspect && aspect <= _maxAspectRatio;

    /// <summary>A profile without a name counts as new and takes the defaults.</summary>
    public void OnBeforeStore()
    {
        if (string.IsNullOrEmpty(_name))
        {
            // Copies the shared array, so that later changes to this list cannot alter the
            // defaults.
            _autoRotateOrientations = [.. s_orientations];
            (_minAspectRatio, _maxAspectRatio) = (0, 3);
            _name = "ScreenAspectProfile";
        }

        _autoRotateOrientations?.RemoveAll(static orientation => orientation == ScreenOrientation.AutoRotation);
    }
}
