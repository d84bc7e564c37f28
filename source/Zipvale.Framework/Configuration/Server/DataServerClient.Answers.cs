using System.Collections;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Answers: read and verified on a worker thread, then delivered one document a frame.</content>
public sealed partial class DataServerClient
{
    private const string UnchangedMarker = ":hash:same";

    private static Lazy<ServerSignature> s_signature = new(CreateSignature);

    /// <summary>Raised when an answer has set the player's country and region.</summary>
    public static event Action<DataServerClientLocale>? LocaleUpdated;

    public static event Action? RsaVerificationSucceeded;

    public static event Action? RsaVerificationFailed;

    /// <summary>Whether a signed document comes unchanged from the server.</summary>
    public static bool VerifyData(string? value) => Report(s_signature.Value.IsValid(value));

    /// <summary>Why the server refuses a document, or null.</summary>
    public static string? GetRequestError(Hashtable table) => table.GetValue<string?>("error", null);

    public static string? RequestHash(Hashtable table) => table.GetValue<string?>(JsonFile.HashKey, null);

    public static bool DoesRequestHashMatch(Hashtable table) => RequestHash(table) == "same";

    public static string? RequestIdFromJsonData(Hashtable table) =>
        table.GetValue<Hashtable?>("query", null)?.GetValue<string?>("rid", null);

    /// <summary>The keys of the requested documents, as repeated in the answer, or null.</summary>
    public static ArrayList? KeysFromJsonData(Hashtable table) =>
        table.GetValue<Hashtable?>("query", null)?.GetValue<ArrayList?>("s", null);

    private static ServerSignature CreateSignature() =>
        new(FrameworkSettings.Instance.OrNull()?.Get<ConfigurationsSettings>().OrNull()?.PublicKey ?? "");

    private static bool Report(bool? isValid)
    {
        Listeners.Notify(
            isValid switch
            {
                true => RsaVerificationSucceeded,
                false => RsaVerificationFailed,
                null => null,
            }
        );
        return isValid ?? false;
    }

    private IEnumerator Apply(byte[] body)
    {
        _answersInWork++;
        try
        {
            var signature = s_signature.Value;
            var reading = Task.Run(() => Answer.Read(body, signature));
            while (!reading.IsCompleted)
            {
                yield return null;
            }

            if (reading.Result is not { } answer)
            {
                FailRequests(DataServerRequestError.ServerError, "DataServerClient: Invalid data received from server");
                yield break;
            }

            UpdateLocale(answer.Values, onlyIfChanged: WantsChangesOnly);
            foreach (
                var (request, write) in TakeAnswered(answer).ConvertAll(request => (request, Keep(request, answer)))
            )
            {
                Fill(request, answer);
                request.IsGdprComplianceRequired = IsGdprComplianceRequired(request.Key);
                Complete(request);
                if (write is not null)
                {
                    SafeFile.RunLater(write);
                }

                yield return null;
            }
        }
        finally
        {
            _answersInWork--;
        }
    }

    /// <summary>
    /// Takes the answered requests from the queue, so that a later failure of others is not reported to them.
    /// </summary>
    private List<DataServerRequest> TakeAnswered(Answer answer)
    {
        var answered = new List<DataServerRequest>();
        foreach (var key in (KeysFromJsonData(answer.Values) ?? []).OfType<string>())
        {
            if (_requests.Remove(key, out var request))
            {
                answered.Add(request);
            }
        }

        return answered;
    }

    /// <summary>
    /// Caches a signed document for this run. Returns the action that writes it to disk for the next start, which must
    /// wait until the document has been accepted: it replaces the last good one.
    /// </summary>
    private static Action? Keep(DataServerRequest request, Answer answer)
    {
        var key = request.Key;
        if (!request.WriteToDisk || answer.Values[key] is not string text)
        {
            return null;
        }

        if (text == UnchangedMarker && !string.IsNullOrEmpty(request.Hash))
        {
            // The answer may have moved the player to another country or region, which has its own files.
            return Cache.Keep(key, Cache.Read(key));
        }

        return answer.Signatures.GetValueOrDefault(key) == true ? Cache.Keep(key, text) : null;
    }

    private static void UpdateLocale(Hashtable values, bool onlyIfChanged)
    {
        var location = values.GetValue<Hashtable?>("IPLocationInfo", null);
        var country = location is null
            ? values.GetValue("ClientCountryCode", "")
            : location.GetValue("country_iso_code", "");
        if (string.IsNullOrEmpty(country))
        {
            return;
        }

        var before = (Locale.CountryCode, Locale.RegionCode);
        Locale.CountryCode = country;
        Locale.RegionCode = location?.GetValue("subdivision_1_name", "") ?? "";
        if (!onlyIfChanged || before != (Locale.CountryCode, Locale.RegionCode))
        {
            Listeners.Notify(LocaleUpdated, Locale);
        }
    }

    private static void Fill(DataServerRequest request, Answer answer)
    {
        var key = request.Key;
        if (answer.Values[key] is not string text)
        {
            if (answer.Values[key] is Hashtable refusal && GetRequestError(refusal) is { Length: > 0 } error)
            {
                request.SetError(DataServerRequestError.Invalid, error);
            }

            return;
        }

        // A hash is sent only for a cached document whose signature was checked, so that document can be used here.
        if (text == UnchangedMarker && !string.IsNullOrEmpty(request.Hash))
        {
            request.Data = Cache.Read(key);
        }
        else if (Report(answer.Signatures.GetValueOrDefault(key)))
        {
            request.Data = text;
        }
        else
        {
            var message = $"DataServerClient: Could not verify data for Key: {key}";
            Zazoriv.LogWarning(Tag, message);
            request.SetError(DataServerRequestError.VerificationError, message);
            return;
        }

        request.SetError(DataServerRequestError.Ok, "");
    }

    /// <summary>A server's answer, and which of its documents are signed.</summary>
    private sealed record Answer(Hashtable Values, Dictionary<string, bool?> Signatures)
    {
        /// <summary>Returns null when the answer cannot be read.</summary>
        public static Answer? Read(byte[] body, ServerSignature signature)
        {
            try
            {
                using var reader = new JsonReader(Encoding.UTF8.GetString(body).TrimStart('\uFEFF'));
                if (!reader.TryReadValue(out var value))
                {
                    return null;
                }

                var values = value as Hashtable ?? [];
                var signatures = new Dictionary<string, bool?>();
                foreach (var (key, document) in values)
                {
                    if (document is string text and not UnchangedMarker)
                    {
                        signatures[key] = signature.IsValid(text);
                    }
                }

                return new Answer(values, signatures);
            }
            catch (FormatException)
            {
                return null;
            }
        }
    }
}
