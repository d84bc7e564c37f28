using System.Numerics;
using Zipvale.Engine;
using Zipvale.Framework;
using static Zipvale.Game.GameEnums;
using Keys = Zipvale.Framework.DialogPromptView.FlowParameterKeys;

namespace Zipvale.Game;

/// <summary>
/// Helpers for many screens: screen shape, dialogs, searches, analytics data of the race.
/// </summary>
public static class GenericFunctions
{
    public const string CONFIRM_BUTTON_MSG_KEY = "CONFIRM_BUTTON_MSG";
    public const string NO_INTERNET_POPUP_TITLE_KEY = "NO_INTERNET_POPUP_TITLE";
    public const string NO_INTERNET_POPUP_MSG_KEY = "NO_INTERNET_POPUP_MSG";
    public const string RESET_GAME_MSG_KEY = "Reset_PopUp";

    /// <summary>In megabytes.</summary>
    public const int LOW_END_MEMORY = 512;

    public static eScreenRatio ScreenRatio =>
        ((float)Screen.Width / Screen.Height) switch
        {
            >= 2.165f => eScreenRatio.iPhone_X,
            >= 1.775f => eScreenRatio.iPhone_16_9,
            >= 1.599f => eScreenRatio.ratio_16_10,
            >= 1.5f => eScreenRatio.iPhone_3_2,
            _ => eScreenRatio.iPad_4_3,
        };

    /// <summary>IPAD if the screen is nearly square, IPHONE if it is wide, whatever the device.</summary>
    public static eDeviceType DeviceType =>
        ScreenRatio is eScreenRatio.iPad_4_3 or eScreenRatio.iPhone_3_2 ? eDeviceType.IPAD : eDeviceType.IPHONE;

    /// <summary>The diagonal in inches; 1 when the screen does not report its density.</summary>
    public static float GetScreenSize() =>
        Screen.Dpi == 0 ? 1 : MathF.Sqrt(Screen.Width * Screen.Width + Screen.Height * Screen.Height) / Screen.Dpi;

    public static bool IsLowEndDevice() => IsWorstOrEqualInMemoryThen(LOW_END_MEMORY);

    public static bool IsWorstOrEqualInMemoryThen(int memory) =>
        CoreServices.TryGet<IHardwareService>(out var hardware) && hardware.SystemMemorySize <= memory;

    public static void ShowMessageBox(string message, Action confirmAction, string confirmText)
    {
        var dialog = new DialogBuilder { MessageText = message, ConfirmButtonText = confirmText };
        dialog.Confirmed += confirmAction;
        dialog.ShowDialog();
    }

    /// <param name="isLocalized">Whether the message is a key of the string tables.</param>
    /// <param name="closeFlowAction">The action of the confirm button; if null, the button closes the dialog.</param>
    public static void ShowMessageBox(
        string message,
        bool isLocalized,
        bool isCloseButtonActive,
        Action? closeFlowAction = null
    )
    {
        var dialog = new DialogBuilder
        {
            IsCloseButtonActive = isCloseButtonActive,
            IsLocalized = isLocalized,
            MessageText = message,
            ConfirmButtonText = isLocalized
                ? CONFIRM_BUTTON_MSG_KEY
                : CoreServices.Get<ILocalizationService>()?.GetText(CONFIRM_BUTTON_MSG_KEY, ""),
        };
        dialog.Confirmed += closeFlowAction ?? TriggerCloseFlowAction;
        dialog.ShowDialog();
    }

    /// <param name="parameters">Further parameters of the dialog. The message and the buttons' texts are added to
    /// them.</param>
    public static void ShowYesNoMessageBox(
        string message,
        string actionKey,
        Dictionary<string, object?>? parameters = null
    )
    {
        parameters ??= [];
        parameters.Add(GameConstants.YES_NO_MESSAGE_BOX_TEXT_KEY, message);
        parameters.Add(GameConstants.TITLE_MESSAGE_BOX_KEY, "");
        if (CoreServices.TryGet<ILocalizationService>(out var localization))
        {
            parameters.Add(GameConstants.YES_BUTTON_KEY, localization.GetText(GameConstants.YES_BUTTON_MSG, ""));
            parameters.Add(GameConstants.NO_BUTTON_KEY, localization.GetText(GameConstants.NO_BUTTON_MSG, ""));
        }

        parameters.TryAdd(Keys.IsConfirmButtonEnabled, true);
        parameters.TryAdd(Keys.IsCancelButtonEnabled, true);
        parameters.TryAdd(Keys.IsCloseButtonActive, true);
        parameters.TryAdd(Keys.IsOverlayEnabled, true);
        Trigger(actionKey, parameters);
    }

    public static void ShowResetPopup() =>
        ShowYesNoMessageBox(CoreServices.Get<ILocalizationService>()?.GetText(RESET_GAME_MSG_KEY, "") ?? "", "");

    public static void GoToSplashVideo() => Trigger(GameConstants.GO_TO_SPLASH);

    public static void TriggerCloseFlowAction() => Trigger(GameConstants.FLOW_CLOSE_KEY);

    /// <summary>
    /// Adds every object of the tree whose name contains both <paramref name="name"/> and "_child", parents first.
    /// </summary>
    public static void FindChildByName(Transform parent, ref List<Transform> result, string name)
    {
        if (parent.Name.Contains(name, StringComparison.Ordinal) && parent.Name.Contains("_child"))
        {
            result.Add(parent);
        }

        foreach (var child in parent)
        {
            FindChildByName(child, ref result, name);
        }
    }

    public static void SetLayerRecursively(SceneObject go, int layer)
    {
        go.Layer = layer;
        foreach (var child in go.Transform)
        {
            SetLayerRecursively(child.SceneObject, layer);
        }
    }

    public static void MultiplyLocalScale(Transform target, float xScale, float yScale, float zScale) =>
        target.LocalScale *= new Vector3(xScale, yScale, zScale);

    public static void ClearRenderTexture(RenderTexture renderTexture)
    {
        var before = Graphics.Target;
        Graphics.Target = renderTexture;
        Graphics.Clear(Color.Clear);
        Graphics.Target = before;
    }

    /// <summary>Lets a sprite show the train's name, which is the same in every language.</summary>
    public static void SetTrainNameImage(eTrainIDs ID, string language, TavroSprite sprite)
    {
        var path = GameConstants.TRAIN_IDS_TO_CHARACTER_TEXT_COLLECTION_PATH[ID];
        if (Resources.Load<TavroSpriteAtlasData>(path) is { } atlas)
        {
            sprite.SwitchCollectionAndSprite(atlas, GameConstants.TRAIN_IDS_TO_CHARACTER_TEXT_SPRITE[ID]);
        }
    }

    /// <summary>Lets a sprite show the icon of a kind of boost, and hides it if the kind has none.</summary>
    public static void SetBoostIcon(eBoostTypes boostType, TavroSprite sprite, string prefix = "", string suffix = "")
    {
        var hasIcon = GameConstants.BOOST_TYPE_ASSET_NAME.TryGetValue(boostType, out var icon);
        sprite.SceneObject.SetActive(hasIcon);
        if (hasIcon)
        {
            sprite.SwitchSprite(prefix + icon + suffix);
        }
    }

    /// <summary>Joins the strings, with a comma after each, including the last.</summary>
    public static string ConvertStringArrayToString(string[]? stringArray) =>
        string.Concat((stringArray ?? []).Select(static text => text + ","));

    public static string[] ConvertStringToStringArray(string stringValue) =>
        stringValue.Split(',', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Path of a film among the files that ship with the program.</summary>
    public static string GetVideoURLFromStreamingAssets(string subFolder, string fileName) =>
        Files.StreamingAssets.RelativeToAbsolutePath($"{subFolder}/{fileName}.mp4".TrimStart('/'));

    /// <summary>The current choice of mode, trains and track. Values that the mode does not use stay empty.</summary>
    public static ZVLTelemetryData GetGenericTelemetryData()
    {
        var status = ApplicationServices.Instance.GameStatusService;
        var train1 = status.TrainData1?.TrainID.ToString() ?? "";
        var train2 = status.TrainData2?.TrainID.ToString() ?? "";
        var track = status.TrackData?.TrackTypeID.ToString() ?? "";
        return status.GameMode switch
        {
            eGameModes.SINGLE_PLAYER => new(status.GameMode, train1, "", train2, track),
            eGameModes.TWO_PLAYERS => new(status.GameMode, train1, train2, "", track),
            _ => new(status.GameMode, "", "", "", track),
        };
    }

    private static void Trigger(string actionKey, Dictionary<string, object?>? parameters = null)
    {
        if (!FlowManager.IsInstanceNull)
        {
            FlowManager.Instance.TriggerAction(actionKey, parameters, null, LoadMode.Additive);
        }
    }

    public sealed record ZVLTelemetryData(
        eGameModes GameMode,
        string TrainPlayer1,
        string TrainPlayer2,
        string RivalTrain,
        string Track
    );
}
