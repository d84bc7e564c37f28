using System.Buffers;
using System.Text;
using System.Text.Json;

namespace Zipvale.Framework;

/// <summary>Converts tables to and from the JSON of the account server.</summary>
internal static class CloudJson
{
    /// <summary>
    /// Runs the code once on a worker thread. Otherwise, loading it would delay the frames of the first request and
    /// answer.
    /// </summary>
    public static void WarmUp() =>
        Task.Run(static () =>
        {
            var table = new TableKey("", [new KeyValue { Value = "0" }]);
            WriteOrder("", "", "", "", table);
            ReadTable(Encoding.UTF8.GetString(WriteTable(table)))?.ToString();
        });

    /// <summary>Returns the body of a read or an update, which contains the table as a JSON string.</summary>
    public static byte[] WriteOrder(
        string operation,
        string userId,
        string privateId,
        string accountTableName,
        TableKey table
    )
    {
        var body = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(body))
        {
            writer.WriteStartObject();
            writer.WriteString("operation", operation);
            writer.WriteString("userId", userId);
            writer.WriteString("privateId", privateId);
            writer.WriteString("accountTable", accountTableName);
            writer.WriteString("tableName", table.TableName);
            writer.WriteString("content", WriteTable(table));
            writer.WriteEndObject();
        }

        return body.WrittenSpan.ToArray();
    }

    /// <summary>Null when the text is no table. Names are case-insensitive.</summary>
    public static TableKey? ReadTable(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            var table = new TableKey();
            foreach (var member in document.RootElement.EnumerateObject())
            {
                switch (member.Name.ToLowerInvariant())
                {
                    case "tablename":
                        table.TableName = member.Value.GetString() ?? "";
                        break;
                    case "savekeys":
                        foreach (var record in member.Value.EnumerateArray())
                        {
                            table.SaveKeys.Add(ReadRecord(record));
                        }

                        break;
                }
            }

            return table;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or FormatException)
        {
            return null;
        }
    }

    private static ReadOnlySpan<byte> WriteTable(TableKey table)
    {
        var content = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(content))
        {
            writer.WriteStartObject();
            writer.WriteString(nameof(table.TableName), table.TableName);
            writer.WriteStartArray(nameof(table.SaveKeys));
            foreach (var record in table.SaveKeys)
            {
                WriteRecord(writer, record);
            }

            writer.WriteEndArray();
            writer.WriteEndObject();
        }

        return content.WrittenSpan;
    }

    private static void WriteRecord(Utf8JsonWriter writer, KeyValue record)
    {
        writer.WriteStartObject();
        writer.WriteString(nameof(record.KeyName), record.KeyName);
        writer.WriteString(nameof(record.Type), record.Type);
        writer.WritePropertyName(nameof(record.Value));
        WriteValue(writer, record.Value);
        writer.WriteBoolean(nameof(record.IsEncrypted), record.IsEncrypted);
        writer.WriteBoolean(nameof(record.ForceSend), record.ForceSend);
        writer.WriteBoolean(nameof(record.CancelRead), record.CancelRead);
        writer.WriteBoolean(nameof(record.Undeclared), record.Undeclared);
        writer.WriteBoolean(nameof(record.IsWildcard), record.IsWildcard);
        writer.WriteBoolean(nameof(record.CanBeUploaded), record.CanBeUploaded);
        writer.WriteBoolean(nameof(record.HasICloudPair), record.HasICloudPair);
        writer.WriteEndObject();
    }

    private static void WriteValue(Utf8JsonWriter writer, object? value)
    {
        switch (value)
        {
            case null:
                writer.WriteNullValue();
                break;
            case byte[] bytes:
                writer.WriteBase64StringValue(bytes);
                break;
            case bool flag:
                writer.WriteBooleanValue(flag);
                break;
            case long whole:
                writer.WriteNumberValue(whole);
                break;
            case double number when double.IsFinite(number):
                // Always write a fraction, because the number would otherwise be read back as a whole number.
                var digits = KeyValue.TextOf(number);
                writer.WriteRawValue(digits.AsSpan().ContainsAny('.', 'E') ? digits : digits + ".0");
                break;
            default:
                writer.WriteStringValue(KeyValue.TextOf(value));
                break;
        }
    }

    private static KeyValue ReadRecord(JsonElement members)
    {
        var record = new KeyValue();
        foreach (var member in members.EnumerateObject())
        {
            var value = member.Value;
            switch (member.Name.ToLowerInvariant())
            {
                case "keyname":
                    record.KeyName = value.GetString() ?? "";
                    break;
                case "type":
                    record.Type = value.GetString() ?? "";
                    break;
                case "value":
                    record.Value = ReadValue(value);
                    break;
                case "isencrypted":
                    record.IsEncrypted = value.GetBoolean();
                    break;
                case "forcesend":
                    record.ForceSend = value.GetBoolean();
                    break;
                case "cancelread":
                    record.CancelRead = value.GetBoolean();
                    break;
                case "undeclared":
                    record.Undeclared = value.GetBoolean();
                    break;
                case "iswildcard":
                    record.IsWildcard = value.GetBoolean();
                    break;
                case "canbeuploaded":
                    record.CanBeUploaded = value.GetBoolean();
                    break;
                case "hasicloudpair":
                    record.HasICloudPair = value.GetBoolean();
                    break;
            }
        }

        return record;
    }

    private static object? ReadValue(JsonElement value) =>
        value.ValueKind switch
        {
            JsonValueKind.String => value.GetString(),
            JsonValueKind.Number when value.TryGetInt64(out var whole) => whole,
            JsonValueKind.Number => value.GetDouble(),
            JsonValueKind.True or JsonValueKind.False => value.GetBoolean(),
            _ => null,
        };
}
