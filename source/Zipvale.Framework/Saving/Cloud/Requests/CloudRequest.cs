/*
 * Turns account operations into HTTP requests and lets an answer through only after checking its
 * form. Validate and DoesIdExist put their parameters into the address by way of GetWebRequest,
 * while Read and Update send a JSON body by way of PutWebRequest. Both routes meet in Send, which
 * refuses addresses that are not https, sets the limits, reports telemetry and owns the request
 * until its callback has returned. Each operation's OnAnswer then parses the text and calls either
 * the caller's completed callback or Fail, which logs before it reports. No state is kept between
 * requests.
 */
using System.Buffers.Text;
using System.Globalization;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The client of the account server. Each operation is one request that ends in exactly one of its two callbacks, on the
/// main thread. Addresses and bodies hold the private id, so they only travel over https and are never logged.
/// </summary>
public static class CloudRequest
{
    /// <summary>Real seconds.</summary>
    internal const float Timeout = 20;

    /// <summary>In bytes. A table of an account that is longer can never be read.</summary>
    private const ulong LongestAnswer = 16 * 1024 * 1024;

    /// <summary>
    /// In characters; an id of exactly 128 still passes.
    /// </summary>
    private const int LongestId = 128;
    private const string ReadOperation = "read";

    /// <summary>
    /// Requests the public id of the device's account. The answer is empty if the device has no account and is not
    /// given one.
    /// </summary>
    public static void Validate(
        string url,
        string userId,
        string privateId,
        string accountTableName,
        bool canAssignNewId,
        Action<string>? completed,
        Action<CloudRequestError>? error
    )
    {
        // With no id to check and no permission to create one, the result is already known, so the
        // callback runs before Validate returns and nothing is sent.
        if (string.IsNullOrEmpty(userId) && !canAssignNewId)
        {
            completed?.Invoke("");
            return;
        }

        var parameters =
            $"&privateId={Escape(privateId)}&accountTable={Escape(accountTableName)}&canAssignNewId={canAssignNewId}";
        GetWebRequest(url, userId, parameters, "validate", OnAnswer, error);

        // An invalid answer that was taken for a new id would cut the device off from its account.
        void OnAnswer(string id)
        {
            // All is true for an empty text, so the empty answer for "no account" passes too.
            // "ab-1_" is accepted; "<html>" or a text of 129 letters is not.
            if (id.Length <= LongestId && id.All(static c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_'))
            {
                completed?.Invoke(id);
            }
            else
            {
                Fail(error, "The server's answer to a validation is no id.", HttpOutcome.DataProcessingError);
            }
        }
    }

    public static void DoesIdExist(
        string url,
        string userId,
        string tableName,
        Action<bool>? completed,
        Action<CloudRequestError>? error
    ) => DoesIdExist(url, userId, tableName, consistentRead: false, completed, error);

    public static void DoesIdExist(
        string url,
        string userId,
        string tableName,
        bool consistentRead,
        Action<bool>? completed,
        Action<CloudRequestError>? error
    )
    {
        if (string.IsNullOrEmpty(userId))
        {
            Fail(error, "Invalid userId used when performing the CloudRequest.DoesIdExist operation.");
            return;
        }

        // The answer is the only result of this operation, so a request without a listener is
        // refused before it is sent.
        if (completed is null)
        {
            Fail(
                error,
                "Invalid completed callback used when performing the CloudRequest.DoesIdExist operation. You must listen for a response from the server."
            );
            return;
        }

        var parameters = $"&accountTable={Escape(tableName)}&consistentRead={consistentRead}";
        GetWebRequest(url, userId, parameters, "doesidexist", OnAnswer, error);

        void OnAnswer(string body)
        {
            // TryParse ignores case and surrounding white space, so "true" and "True" both count,
            // but "1" and an empty body are errors.
            if (bool.TryParse(body, out var exists))
            {
                completed(exists);
                return;
            }

            Fail(
                error,
                "The server is not returning a valid response when performing the CloudRequest.DoesIdExist operation. Server sent back: "
                    + body,
                HttpOutcome.DataProcessingError
            );
        }
    }

    /// <summary>
    /// Requests the values of the table's keys; a table without keys requests all that the account has.
    /// </summary>
    public static void Read(
        string url,
        string userId,
        TableKey tableKey,
        Action<TableKey>? completed,
        Action<CloudRequestError>? error
    ) => PutWebRequest(url, userId, "", "", ReadOperation, tableKey, completed, error);

    /// <summary>
    /// The completed callback receives a new table read from the server's answer; the table passed
    /// in keeps its values.
    /// </summary>
    public static void Update(
        string url,
        string userId,
        string privateId,
        string accountTableName,
        TableKey tableKey,
        Action<TableKey>? completed,
        Action<CloudRequestError>? error
    ) => PutWebRequest(url, userId, privateId, accountTableName, "update", tableKey, completed, error);

    /// <exception cref="FormatException">The text is not Base64.</exception>
    public static string DeserializeByteString(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    /// <summary>Decodes a text, which is sent in Base64. Returns false when it is not valid Base64.</summary>
    internal static bool TryDecodeText(KeyValue record)
    {
        // Only texts are encoded, so a number counts as decoded and stays as it is.
        if (record.Type != KeyValue.StringType)
        {
            return true;
        }

        // Checking first keeps DeserializeByteString from throwing a FormatException in the middle
        // of an answer.
        if (!Base64.IsValid(record.ValueText))
        {
            return false;
        }

        // Replaces the value in place, "YWJj" becoming "abc", so a record must go through here
        // only once: a second pass would treat the plain text as Base64.
        record.Value = DeserializeByteString(record.ValueText);
        return true;
    }

    /// <summary>
    /// Appends customParameters as they are, so the caller must escape the values and begin with
    /// '&amp;'. An empty text is allowed, because the pattern only matches when there is a first
    /// character.
    /// </summary>
    internal static void GetWebRequest(
        string url,
        string userId,
        string customParameters,
        string operation,
        Action<string>? completed,
        Action<CloudRequestError>? error
    )
    {
        operation = operation.ToLowerInvariant();
        if (customParameters is [not '&', ..])
        {
            Zazoriv.LogError(
                CloudSaving.ZazorivTag,
                $"GetWebRequest operation: '{operation}' attempted with invalid customParameters: '{customParameters}'. Missing '&' detected. Use the following format: &ParameterName=ParameterValue&SecondParameter=SecondValue"
            );
            // Calls the callback directly because the fuller message has just been logged; Fail
            // would log a second one.
            error?.Invoke(new CloudRequestError("Invalid customParameters", HttpOutcome.ConnectionError, 0));
            return;
        }

        var request = HttpRequest.Get($"{url}?userId={Escape(userId)}&operation={operation}{customParameters}");
        Send(request, operation, table: null, completed, error);
    }

    private static void PutWebRequest(
        string url,
        string userId,
        string privateId,
        string accountTableName,
        string operation,
        TableKey tableKey,
        Action<TableKey>? completed,
        Action<CloudRequestError>? error
    )
    {
        // Values are replaced for sending, so this is done on new records and the caller's table
        // stays untouched.
        var copy = new TableKey(tableKey.TableName, []);
        foreach (var record in tableKey.SaveKeys)
        {
            // Wildcards are not sent as keys. A table that holds nothing else therefore goes out
            // without keys, which for a read requests everything.
            if (!record.IsWildcard)
            {
                copy.SaveKeys.Add(new KeyValue(record) { Value = ValueToSend(record, operation) });
            }
        }

        var body = CloudJson.WriteOrder(operation, userId, privateId, accountTableName, copy);
        // Errors carry the caller's own table, not the reduced copy.
        Send(HttpRequest.Put(url, body, "application/json"), operation, tableKey, OnAnswer, error);

        void OnAnswer(string answer)
        {
            // The table's name must match the one requested, so that values of another table are
            // not taken for these. Decode comes last because it changes the table.
            if (
                CloudJson.ReadTable(answer) is { } table
                && table.TableName == copy.TableName
                && Decode(table, operation)
            )
            {
                completed?.Invoke(table);
                return;
            }

            // The answer is not logged, because even a broken one may contain secure values.
            Fail(
                error,
                $"Server received table key data is unable to be deserialized. Raw data is: ({answer.Length} characters, not shown)",
                HttpOutcome.DataProcessingError,
                tableKey
            );
        }
    }

    /// <summary>
    /// A read sends only a neutral value of the right type, never the current one. An update sends
    /// a text as its UTF-8 bytes, the form that DeserializeByteString turns back into text, and
    /// other values unchanged.
    /// </summary>
    private static object? ValueToSend(KeyValue record, string operation) =>
        (operation, record.Type) switch
        {
            (ReadOperation, KeyValue.StringType) => "",
            (ReadOperation, KeyValue.IntType) => 0L,
            (ReadOperation, KeyValue.FloatType) => 0.0,
            (_, KeyValue.StringType) => Encoding.UTF8.GetBytes(record.ValueText),
            _ => record.Value,
        };

    /// <summary>
    /// Drops records without a value and decodes the rest. After false, some records may already be
    /// decoded, so the table must be discarded.
    /// </summary>
    private static bool Decode(TableKey table, string operation)
    {
        // Runs backwards because RemoveAt shifts later records: removing index 1 of 3 moves index
        // 2 to 1, and that one has already been visited.
        for (var i = table.SaveKeys.Count - 1; i >= 0; i--)
        {
            var record = table.SaveKeys[i];
            if (record.Value is null)
            {
                Zazoriv.LogWarning(
                    CloudSaving.ZazorivTag,
                    $"-CloudSaving- The operation '{operation}' was processed with an invalid type for key: {record.KeyName} and its type: {record.Type}"
                );
                table.SaveKeys.RemoveAt(i);
            }
            else if (!TryDecodeText(record))
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>
    /// Takes over the request and disposes of it on both paths, so callers must not use it
    /// afterwards.
    /// </summary>
    private static void Send(
        HttpRequest request,
        string operation,
        TableKey? table,
        Action<string>? completed,
        Action<CloudRequestError>? error
    )
    {
        if (!request.Address.StartsWith("https://", StringComparison.OrdinalIgnoreCase))
        {
            // The handler that would otherwise dispose of the request is not attached yet.
            request.Dispose();
            Fail(error, "The account server's address is not https.", HttpOutcome.ConnectionError, table);
            return;
        }

        // The limits have to be set before sending. Redirects are off because a redirect could
        // carry the private id to an address that the check above has not seen.
        var start = Time.RealSinceStart;
        (request.Timeout, request.BodyLimit, request.FollowsRedirects) = (Timeout, LongestAnswer, false);
        request.Completed += _ =>
        {
            // The request must outlive the callback's arguments, since its text and its error
            // details are read from it. It is also disposed of if a callback throws.
            using (request)
            {
                var success = request.Outcome == HttpOutcome.Success;
                // Logged before the callbacks, so an exception in them does not lose it. Success
                // means that the transfer worked; OnAnswer may still reject the content.
                SendOperationTelemetry((float)(Time.RealSinceStart - start), operation, success);
                if (success)
                {
                    completed?.Invoke(request.Text);
                }
                else
                {
                    error?.Invoke(new CloudRequestError(request, table));
                }
            }
        };
        request.Send();
    }

    /// <summary>
    /// The invariant culture writes 0.5 with a point whatever the device's language.
    /// </summary>
    private static void SendOperationTelemetry(float duration, string operation, bool success) =>
        TavroTelemetry.LogEvent(
            "CloudSavingOperation",
            new Dictionary<string, string>
            {
                ["duration"] = duration.ToString(CultureInfo.InvariantCulture),
                ["operation"] = operation,
                ["success"] = success.ToString(),
            }
        );

    /// <summary>
    /// Reports a status code of 0. With the default outcome, the error's Status is null; with
    /// DataProcessingError it is 0, which counts as neither a server failure nor too large.
    /// </summary>
    private static void Fail(
        Action<CloudRequestError>? error,
        string message,
        HttpOutcome outcome = HttpOutcome.ConnectionError,
        TableKey? table = null
    )
    {
        Zazoriv.LogError(CloudSaving.ZazorivTag, message);
        error?.Invoke(new CloudRequestError(message, outcome, 0, table));
    }

    /// <summary>
    /// Without escaping, a value such as "a&amp;b=c" would add a parameter of its own; it becomes
    /// "a%26b%3Dc".
    /// </summary>
    private static string Escape(string text) => Uri.EscapeDataString(text);
}
