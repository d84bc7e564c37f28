using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Which app is shown, and for how long. Apps whose icon has not been downloaded are passed over.</content>
public partial class TavroNetworkHubButton
{
    public const string AppPositionSaveKey = "TavroNetworkHubButtonAppPosition";

    /// <summary>The index of the current app, which all buttons share.</summary>
    private static int s_currentImageIndex;

    /// <summary>
    /// The textures that this button has to destroy. The material's first textures belong to the template.
    /// </summary>
    private readonly List<Texture> _givenTextures = [];
    private TavroNetworkHubCycle.eType _cycleType;
    private bool _initialWaitDone;
    private string? _shownApp;
    private string? _shownMask;
    private string? _shownOutline;

    static TavroNetworkHubButton() => Application.WorldEmptied += static () => s_currentImageIndex = 0;

    private static List<string> Apps => Manager.Configuration!.Apps;

    public void LoadCycleSettings()
    {
        _cycleType = Manager.Configuration!.CycleType;
        var index = _cycleType switch
        {
            TavroNetworkHubCycle.eType.ResumeCycle => SaveManager.Instance.Load(
                AppPositionSaveKey,
                s_currentImageIndex
            ),
            TavroNetworkHubCycle.eType.SessionCycle => s_currentImageIndex,
            _ => 0,
        };
        s_currentImageIndex = index >= 0 && index < Apps.Count ? index : 0;
    }

    public void SaveCycleSettings()
    {
        if (_cycleType == TavroNetworkHubCycle.eType.ResumeCycle)
        {
            SaveManager.Instance.Save(AppPositionSaveKey, s_currentImageIndex);
        }
        else if (_cycleType == TavroNetworkHubCycle.eType.NoCycle)
        {
            s_currentImageIndex = 0;
        }
    }

    public bool CanShowButton(int appIconIndex) =>
        Apps.ElementAtOrDefault(appIconIndex) is { } app && Manager.IsTextureAvailable(app);

    /// <summary>Returns the index of the first app whose icon is available, or -1.</summary>
    public int LoadedImageSetIndex() => Apps.FindIndex(Manager.IsTextureAvailable);

    public void SetNextImageIndex()
    {
        for (var step = 0; step < Apps.Count; step++)
        {
            s_currentImageIndex = (s_currentImageIndex + 1) % Apps.Count;
            if (CanShowButton(s_currentImageIndex))
            {
                return;
            }
        }
    }

    /// <summary>The code of the app whose turn it is; empty if there is none.</summary>
    public string GetCurrentImage() => Apps.ElementAtOrDefault(s_currentImageIndex) ?? "";

    /// <summary>
    /// Sets the material's textures, which the button now owns. Where a texture is null, the material keeps its current
    /// one.
    /// </summary>
    public void SetTextures(Material material, Texture? texture, Texture? mask, Texture? outline)
    {
        ArgumentNullException.ThrowIfNull(material);
        Replace("_MainTexture", texture);
        Replace("_MaskTex", mask);
        Replace("_OutlineTex", outline);

        void Replace(string property, Texture? next)
        {
            if (next == null)
            {
                return;
            }

            if (material.GetTexture(property).OrNull() is { } previous && _givenTextures.Remove(previous))
            {
                Destroy(previous);
            }

            material.SetTexture(property, next);
            _givenTextures.Add(next);
        }
    }

    private static object WaitForDelay(float duration, bool isRealtime) =>
        isRealtime ? new WaitForUnscaledSeconds(duration) : new WaitForSeconds(duration);

    /// <summary>
    /// Loads the mask or the outline, which all icons share, unless it is already shown. If it has not been downloaded
    /// yet, the next icon tries again.
    /// </summary>
    private static Texture2D? LoadUnlessShown(string name, ref string? shownName, Func<Texture2D?> load)
    {
        var texture = name == shownName ? null : load();
        if (texture != null)
        {
            shownName = name;
        }

        return texture;
    }

    private void RestartIconRoutine()
    {
        StopAllRoutines();
        StartRoutine(WaitAndFlipImage());
    }

    /// <summary>
    /// Shows the current icon for its time, then starts the effect, which restarts this routine when the icon has to
    /// change.
    /// </summary>
    private IEnumerator WaitAndFlipImage()
    {
        ShowCurrentIcon();
        if (!_isVisible)
        {
            yield return null;
        }

        if (!_initialWaitDone)
        {
            yield return WaitForDelay(_locationEntry.CycleStartDelayInSecs, Manager.UseUnscaledTime);
            _initialWaitDone = true;
        }

        var isMakersIcon = GetCurrentImage().Contains("tavroicon", StringComparison.OrdinalIgnoreCase);
        yield return WaitForDelay(isMakersIcon ? 0 : _locationEntry.AppCycleTimeInSecs, Manager.UseUnscaledTime);
        SetNextImageIndex();
        if (_locationEntry.AppCycleTimeInSecs > 0)
        {
            _tavroNetworkHubButtonUIEffect.StartEffect();
        }
    }

    /// <summary>
    /// Shows the current app's icon, and skips damaged ones. The effect between two icons causes several calls, but the
    /// icon is decoded only once.
    /// </summary>
    private void ShowCurrentIcon()
    {
        AssignRenderer();
        if (ButtonRendererMaterial.OrNull() is not { } material)
        {
            return;
        }

        for (var tries = 0; tries < Apps.Count && GetCurrentImage() != _shownApp; tries++)
        {
            if (Manager.GetTexture(GetCurrentImage()).OrNull() is { } icon)
            {
                var mask = LoadUnlessShown(Manager.Configuration!.Mask, ref _shownMask, Manager.GetMaskTexture);
                var outline = LoadUnlessShown(
                    Manager.Configuration.Outline,
                    ref _shownOutline,
                    Manager.GetOutlineTexture
                );
                SetTextures(material, icon, mask, outline);
                RefreshRenderer();
                _shownApp = GetCurrentImage();
            }
            else
            {
                SetNextImageIndex();
            }
        }
    }
}
