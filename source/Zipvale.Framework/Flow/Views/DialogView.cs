using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A plain dialog whose texts are all parameters of the action that opens it.</summary>
public class DialogView : View
{
    internal TextMesh? Title;
    internal TextMesh? Message;

    /// <summary>Shows the text when only one of title and message is given.</summary>
    internal TextMesh? SingleMessage;
    internal TextMesh? YesButton;
    internal TextMesh? NoButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        Array.ForEach([Title, Message, SingleMessage, YesButton, NoButton], ClearText);
    }

    public override void OnViewLoaded(Dictionary<string, object?>? parameters)
    {
        base.OnViewLoaded(parameters);
        var isLocalized = parameters?.GetValueOrDefault("IS_LOCALIZED") is true;
        var (message, title) = (Read("MESSAGE"), Read("TITLE"));
        if (message.Length == 0 == (title.Length == 0))
        {
            SetText(Title, title);
            SetText(Message, message);
        }
        else
        {
            SetText(SingleMessage, title + message);
        }

        SetText(YesButton, Read("YES_BUTTON"));
        SetText(NoButton, Read("NO_BUTTON"));

        string Read(string key)
        {
            var text = GetText(parameters, key);
            return isLocalized && text.Length > 0 ? GetLocalizedText(text, text) : text;
        }
    }

    public static string GetLocalizedText(string key, string defaultValue) =>
        CoreServices.Get<ILocalizationService>()?.GetText(key, defaultValue) ?? defaultValue;

    public static void ClearText(TextMesh? textMesh) => textMesh.OrNull()?.Text = "";

    /// <summary>A backslash followed by an n becomes a line break.</summary>
    protected virtual string GetText(Dictionary<string, object?>? parameters, string key) =>
        parameters?.GetValueOrDefault(key) is string text ? text.Replace("\\n", "\n") : "";

    protected virtual void SetText(TextMesh? textMesh, string text)
    {
        if (textMesh != null && text.Length > 0)
        {
            textMesh.Text = text;
        }
    }
}
