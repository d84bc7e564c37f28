using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Shows the versus screen while a race loads, and hides it afterwards.</summary>
public sealed class LoadingScreenService : ZVLService
{
    public const string LOADING_SCREEN = "Prefabs/Loading/ZVLLoading";

    private const float LOADING_SCREEN_DEPTH = -275;

    private ZVLLoadingScreen? _zvlLoadingScreen;
    private bool _hasPlayed;

    /// <summary>Raised when the trains have been presented, and the race should open.</summary>
    public event Action? OnLoadingScreenShown;

    public event Action? OnLoadingScreenHidden;

    public override void CleanUp() => (OnLoadingScreenShown, OnLoadingScreenHidden) = (null, null);

    /// <summary>
    /// Shows the versus screen, and replaces one that is still there. Raises the shown event even if the screen could not
    /// be created, so that the race can load.
    /// </summary>
    public void Show()
    {
        if (_hasPlayed)
        {
            RemoveScreen();
        }

        // The menu, this screen and the race will all be in memory at once.
        ProcessMemory.Compact();
        try
        {
            LoadAssets();
        }
        catch (Exception exception)
        {
            Zazoriv.LogException(exception, this);
        }

        PlayAnimations();
    }

    public void LoadAssets()
    {
        if (_zvlLoadingScreen == null && Resources.Load<ZVLLoadingScreen>(LOADING_SCREEN).OrNull() is { } template)
        {
            _zvlLoadingScreen = SceneObject.Copy(template, Transform);
            _zvlLoadingScreen.Transform.LocalPosition = new Vector3(0, 0, LOADING_SCREEN_DEPTH);
        }
    }

    public void PlayAnimations()
    {
        if (_zvlLoadingScreen != null)
        {
            _hasPlayed = true;
            _zvlLoadingScreen.Show();
        }
        else
        {
            Zazoriv.LogError($"There is no template {LOADING_SCREEN}.");
            Tweens.Delay(0, ShowFinished, this);
        }
    }

    public void ShowFinished() => OnLoadingScreenShown?.Invoke();

    public void Hide() => OnHidden();

    private void OnHidden()
    {
        RaceUtilities.Instance.OrNull()?.AmbientLight?.MainLight?.SceneObject.SetActive(true);
        RemoveScreen();
        OnLoadingScreenHidden?.Invoke();
    }

    private void RemoveScreen()
    {
        _hasPlayed = false;
        if (_zvlLoadingScreen != null)
        {
            _zvlLoadingScreen.CleanUp();
            Destroy(_zvlLoadingScreen.SceneObject);
            _zvlLoadingScreen = null;
        }
    }
}
