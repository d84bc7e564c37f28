using Zipvale.Engine;

namespace Zipvale.Game;

/// <summary>A button and the path that it opens and closes.</summary>
[Serializable]
public sealed record TrackHandlerLinker(TrackHandlerButton Button, TrackPath Path);

/// <summary>Turns buttons into track switches: each tap opens or closes a path.</summary>
public class TrackPieceConfigurationHandler : Component
{
    internal List<TrackHandlerLinker> _links = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (button, path) in _links)
        {
            button.SetButtonState(path.IsPathActive);
            button.OnButtonTaped = OnTrackButtonPressed;
        }
    }

    public void SetVisible(bool isVisible) => _links.ForEach(link => link.Button.SceneObject.SetActive(isVisible));

    public virtual void OnTrackButtonPressed(TrackHandlerButton sender)
    {
        if (_links.Find(link => link.Button == sender) is { Path: var path })
        {
            path.IsPathActive = !path.IsPathActive;
            sender.SetButtonState(path.IsPathActive);
        }
    }
}
