using System.Text;

namespace Zipvale.Framework;

/// <summary>Unfolds to questions and answers.</summary>
public sealed class HowToPlaySection : TextSection
{
    /// <summary>
    /// Writes each question in bold above its answer, or only an empty line if one of the two texts is missing.
    /// </summary>
    public static string Format(IEnumerable<KeyValuePair<string, string>> pairs)
    {
        var text = new StringBuilder();
        foreach (var (questionKey, answerKey) in pairs)
        {
            if (
                TUIText.GetLocalizedText(questionKey, null) is { Length: > 0 } question
                && TUIText.GetLocalizedText(answerKey, null) is { Length: > 0 } answer
            )
            {
                text.AppendJoin("", question.Split('\n').Select(static line => $"<b>{line}</b>\n"))
                    .Append(answer)
                    .Append('\n');
            }

            text.Append('\n');
        }

        return text.ToString().Trim('\n');
    }

    protected override void Initialize(SettingsConfiguration configuration) =>
        PendingContent = Format(configuration.HowToPlay);
}
