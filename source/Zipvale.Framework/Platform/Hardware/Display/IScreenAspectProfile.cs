namespace Zipvale.Framework;

/// <summary>The orientations that are allowed on screens of certain shapes.</summary>
public interface IScreenAspectProfile
{
    void Apply();

    /// <param name="aspect">Width to height.</param>
    bool IsApplicable(float aspect);
}
