using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The landing page on the way into the game: music, a play button, and the icon tray.</summary>
public class CrossPromoView : View
{
    public const string TimedEventName = "CrossPromo.CrossPromoScene.TimeSpent";

    // The play button, from either of the two UI kits.
    internal UIButton? UIPlayButton;
    internal TUIButton? TUIPlayButton;

    internal AssetReference<AudioClip>? _music;
    internal Renderer? _whiteScreenRenderer;

    private SceneObject? _debugMenu;
    private float _fadeTimer;
    private bool _isFadeActive;

    /// <summary>
    /// Whether the page is skipped. Decided once: a document that arrives while the page loads must not leave it white
    /// and without music.
    /// </summary>
    private bool _isSkipped;

    /// <summary>Whether the page still has to be left, because a gate covered it or the flow was busy.</summary>
    private bool _isNextActionDue;

    /// <summary>Whether the flow would take an action of this view now.</summary>
    private bool CanLeave =>
        State == ViewStateId.Opened && (FlowManager.IsInstanceNull || !FlowManager.Instance.IsBusy);

    public static bool ShouldSkipLandingPage() =>
        CrossPromoDrawer.CurrentConfiguration.OrNull() is { } config
        && (
            config.SkipLandingPage
            || CrossPromoDrawer.Instance.ShouldSkipLocation(CrossPromoConfiguration.DefaultLocation)
        );

    protected override void OnCreate()
    {
        base.OnCreate();
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.EntryPoint, CrossPromoConfiguration.DefaultLocation);
        if (SaveManager.Instance.Load(CrossPromoDrawer.LaunchCountKey, 0) == 2)
        {
            TavroTelemetry.LogEvent("LandingPageSession2");
        }
    }

    protected override void OnActivated()
    {
        base.OnActivated();
        TUIPlayButton.OrNull()?.Released += OnTUIButtonFired;
        UIPlayButton.OrNull()?.ButtonFiredResponse += OnUIButtonFired;
    }

    protected override void Update()
    {
        base.Update();
        UpdateWhiteFade();
        if (_isNextActionDue && CanLeave)
        {
            TriggerLandingPageNextAction();
        }
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        base.OnApplicationPause(isPaused);
        if (!isPaused || State == ViewStateId.Closed)
        {
            return;
        }

        var isStoreOpen = TavroNetworkService.Distributor is { StoreViewActive: true };
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.CloseReason, isStoreOpen ? "PromptOpen" : "CloseApp");
        TUIPlayButton.OrNull()?.Interactable = false;
        UIPlayButton.OrNull()?.SetEnabled(false);
        TriggerLandingPageNextAction();
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        TUIPlayButton.OrNull()?.Released -= OnTUIButtonFired;
        UIPlayButton.OrNull()?.ButtonFiredResponse -= OnUIButtonFired;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CrossPromoDrawer.ConfigurationUpdated -= OnConfigurationUpdated;
    }

    /// <summary>
    /// Starts to load the music and the tray. The flow waits for both, so the page cannot open or close before that.
    /// </summary>
    public override void OnViewLoading(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoading(parameters);
        _isSkipped = ShouldSkipLandingPage();
        if (!_isSkipped)
        {
            StartLoading();
            Routines.Start(LoadMusicAndTray());
        }
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        if (_isSkipped)
        {
            return;
        }

        _isFadeActive = true;
        if (
            TavroNetworkBuildInfo.IsDevelopmentBuild
            && Resources.Load<SceneObject>("Debug/TNWDebug").OrNull() is { } menu
        )
        {
            _debugMenu = SceneObject.Copy(menu, Transform);
        }

        TavroTelemetry.StartTimedEvent(TimedEventName);
        TavroTelemetry.LogEvent("CrossPromo.CrossPromoScene.Impressions");
        if (CrossPromoDrawer.IsInstanceNull || !CrossPromoDrawer.IsReady)
        {
            CrossPromoDrawer.ConfigurationUpdated += OnConfigurationUpdated;
        }
        else
        {
            CrossPromoDrawer.Instance.Enable(CrossPromoConfiguration.DefaultLocation);
        }

        PlayMusic();
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        if (_isSkipped || ShouldSkipLandingPage())
        {
            TriggerLandingPageNextAction();
        }
    }

    protected override void OnViewClosed()
    {
        // This comes first: the base method lets the flow remove this view from its stack, and then the tray can no
        // longer be hidden.
        DisableTray();
        base.OnViewClosed();
        TavroTelemetry.EndTimedEvent(TimedEventName);
        DrawerUserActivity.CloseTNLandingPage();
        AgeGateTelemetry.ClearAgeGateTelemetry();
        if (_music?.Asset != null)
        {
            if (!AudioManager.IsInstanceNull)
            {
                AudioManager.Instance.StopMusic(fadeOut: true);
            }

            _music.Release();
        }

        Destroy(_debugMenu);
    }

    protected virtual void TriggerFlowAction()
    {
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.TriggerAction("NEXT_ACTION");
        }
    }

    protected virtual void OnTUIButtonFired(ITUIButton button)
    {
        TUIPlayButton!.Released -= OnTUIButtonFired;
        TUIPlayButton.Interactable = false;
        TriggerLandingPageNextAction();
    }

    protected virtual void OnUIButtonFired()
    {
        UIPlayButton!.ButtonFiredResponse -= OnUIButtonFired;
        UIPlayButton.SetEnabled(false);
        TriggerLandingPageNextAction();
    }

    /// <summary>
    /// Leaves the page as soon as the flow allows it. The play button is disabled by now, so nothing else would leave
    /// the page.
    /// </summary>
    protected virtual void TriggerLandingPageNextAction()
    {
        _isNextActionDue = !CanLeave;
        if (!_isNextActionDue)
        {
            DisableTray();
            TriggerFlowAction();
        }
    }

    private static void OnConfigurationUpdated(CrossPromoConfiguration configuration)
    {
        CrossPromoDrawer.ConfigurationUpdated -= OnConfigurationUpdated;
        if (!CrossPromoDrawer.IsInstanceNull)
        {
            CrossPromoDrawer.Instance.Enable(CrossPromoConfiguration.DefaultLocation);
        }
    }

    private static void DisableTray()
    {
        CrossPromoDrawer.ConfigurationUpdated -= OnConfigurationUpdated;
        if (!CrossPromoDrawer.IsInstanceNull)
        {
            CrossPromoDrawer.Instance.Disable();
        }
    }

    private IEnumerator LoadMusicAndTray()
    {
        var music = _music?.LoadAsync();

        // Wait for the next frame, because this one has already built the page.
        yield return null;
        try
        {
            if (!CrossPromoDrawer.IsInstanceNull)
            {
                CrossPromoDrawer.Instance.WarmUp();
            }

            while (
                music is { IsDone: false }
                || (!CrossPromoDrawer.IsInstanceNull && CrossPromoDrawer.Instance.IsWarmingUp)
            )
            {
                yield return null;
            }
        }
        finally
        {
            StopLoading();
        }
    }

    private void PlayMusic()
    {
        if (_music?.Load?.Error is { } error)
        {
            Zazoriv.LogException(error, this);
        }

        if (!AudioManager.IsInstanceNull && _music?.Asset != null)
        {
            AudioManager.Instance.PlayMusic(_music.Asset, crossFade: true, volume: 1);
            AudioManager.Instance.SetMusicAsLooping(true);
        }
    }

    private void UpdateWhiteFade()
    {
        if (!_isFadeActive || _whiteScreenRenderer == null || _whiteScreenRenderer.SharedMaterial == null)
        {
            return;
        }

        var duration = CrossPromoDrawer.CurrentConfiguration.OrNull()?.CrossPromoSceneFadeInTime ?? 0;
        _fadeTimer += Time.DeltaTime;
        _isFadeActive = _fadeTimer < duration;
        var white = _whiteScreenRenderer.Material;
        white.Color = white.Color.WithAlpha(_isFadeActive ? 1 - _fadeTimer / duration : 0);

        // Even a transparent sheet would be drawn over the whole screen.
        _whiteScreenRenderer.IsEnabled = _isFadeActive;
    }
}
