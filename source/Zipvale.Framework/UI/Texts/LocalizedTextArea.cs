namespace Zipvale.Framework;

/// <summary>A text area whose text comes from the string tables. Kept for other games.</summary>
public class LocalizedTextArea : TextArea
{
    internal string LocalizedKey = "";

    protected override void LoadDefaultText()
    {
        Text = LocalizedTextUtility.GetLocalizedText(LocalizedKey, LocalizedKey);
        if (Text.Length == 0)
        {
            Text = DefaultText;
            Zazoriv.Log(
                $"LocalizedTextArea, LoadDefaultText: \"{Name}\", invalid key \"{LocalizedKey}\", using default text string: \"{DefaultText}\""
            );
        }
    }
}
