namespace Zipvale.Framework;

/// <summary>A text from the tables of the current language, fitted into its box.</summary>
public class LocalizedText : BoundedText
{
    /// <summary>Shown if the string tables do not contain the key.</summary>
    public string DefaultText = "";

    public string LocalizedKey = "";

    public virtual void SetKey(string key)
    {
        LocalizedKey = key;
        RefreshText();
    }

    /// <summary>Reads the text again, as after a change of the language.</summary>
    public virtual void RefreshText()
    {
        var text = LocalizedTextUtility.GetLocalizedText(LocalizedKey, LocalizedKey);
        UpdateText(text.Length == 0 || text == LocalizedKey ? DefaultText : text);
    }

    protected override void Start()
    {
        base.Start();
        RefreshText();
    }
}
