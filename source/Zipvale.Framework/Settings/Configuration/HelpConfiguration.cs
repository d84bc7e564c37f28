namespace Zipvale.Framework;

/// <summary>The questions and answers of "How to play", and the address of further help.</summary>
public sealed class HelpConfiguration : FilterableConfiguration
{
    private static readonly string[] s_platforms = ["GOOGLEPLAY", "ANDROID"];

    public override string Key => "Help";

    public LocalizedUrl HelpAndFaqUrl { get; } = new();

    /// <summary>Maps each question to its answer; both are keys of the string tables.</summary>
    public OrderedDictionary<string, string> HowToPlay { get; private set; } = [];

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (file == null)
        {
            return;
        }

        if (file.Values["HelpAndFaqUrl"] is Hashtable addresses)
        {
            HelpAndFaqUrl.Load(addresses);
        }

        HowToPlay = [];
        foreach (
            var pair in (file.Values["HowToPlay"] as ArrayList ?? [])
                .OfType<Hashtable>()
                .Select(QuestionAnswerPair.Read)
        )
        {
            if (pair.IsForThisPlatform && !HowToPlay.TryAdd(pair.Question, pair.Answer))
            {
                Zazoriv.LogWarningFormat(
                    "Settings",
                    "Attempted to add the same {0} twice. Check your Help.json file for conflicts.",
                    pair.Question
                );
            }
        }
    }

    private sealed record QuestionAnswerPair(ArrayList Platforms, string Answer, string Question)
    {
        public bool IsForThisPlatform =>
            Question.Length > 0 && Answer.Length > 0 && s_platforms.Any(Platforms.Contains);

        public static QuestionAnswerPair Read(Hashtable entry) =>
            new(
                entry["Platforms"] as ArrayList ?? [],
                entry["Answer"] as string ?? "",
                entry["Question"] as string ?? ""
            );
    }
}
