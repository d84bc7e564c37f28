using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Zipvale.Workshop.Server;

/// <summary>
/// Keeps players' saved values, one file for each account. The public id is enough to read an account; changing it
/// requires the private id, of which only a digest is kept.
/// </summary>
public sealed class AccountRole
{
    /// <summary>
    /// Sent instead of the type with values that were not requested by name. The game knows their types.
    /// </summary>
    private const string UnknownType = "UNKNOWN";

    private static readonly JsonSerializerOptions s_json = new()
    {
        PropertyNameCaseInsensitive = true,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    private readonly Dictionary<string, Account> _accounts = [];
    private readonly Lock _lock = new();
    private readonly string _folder;
    private readonly Action<string> _print;

    internal AccountRole(string folder, Action<string> print)
    {
        (_folder, _print) = (folder, print);
        Directory.CreateDirectory(folder);
        // The file names are the public ids, and such an id is enough to read an account. So only the server's own user
        // may list the folder.
        PrivateFile.Close(folder);
        foreach (var file in Directory.EnumerateFiles(folder, "*.json"))
        {
            try
            {
                var account = Parse<Account>(File.ReadAllText(file));
                _accounts[account.Id] = account;
            }
            catch (JsonException)
            {
                print($"Left out the damaged account {Path.GetFileName(file)}");
            }
        }
    }

    /// <summary>Returns a value as it was sent, with texts in Base64, or null.</summary>
    public string? Find(string publicId, string table, string key)
    {
        lock (_lock)
        {
            return _accounts.GetValueOrDefault(publicId)?.Tables.GetValueOrDefault(table)?.GetValueOrDefault(key);
        }
    }

    internal void Map(IEndpointRouteBuilder routes)
    {
        foreach (var path in new[] { "/live/login", "/staging/framework" })
        {
            routes.MapGet(path, Ask);
            routes.MapPut(path, Exchange);
        }
    }

    internal static string Digest(string privateId) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(privateId)));

    private static T Parse<T>(string text) => JsonSerializer.Deserialize<T>(text, s_json) ?? throw new JsonException();

    private IResult Ask(HttpRequest request)
    {
        var query = request.Query;
        lock (_lock)
        {
            return query["operation"].ToString() switch
            {
                "validate" when query["privateId"] is [{ Length: > 0 } privateId] => Results.Text(
                    Validate(privateId, query["canAssignNewId"] == bool.TrueString)
                ),
                "doesidexist" => Results.Text(_accounts.ContainsKey(query["userId"].ToString()).ToString()),
                _ => Results.BadRequest(),
            };
        }
    }

    /// <summary>
    /// Returns the account's public id. It is looked up by the private id, so that a game whose response was lost gets
    /// the same account again.
    /// </summary>
    private string Validate(string privateId, bool canAssignNewId)
    {
        var owner = Digest(privateId);
        var account = _accounts.Values.FirstOrDefault(account => account.Owner == owner);
        if (account is null && canAssignNewId)
        {
            account = new Account(RandomNumberGenerator.GetHexString(32, lowercase: true), owner, []);
            Keep(account);
            _print($"Account {account} created");
        }

        return account?.Id ?? "";
    }

    private async Task<IResult> Exchange(HttpRequest request)
    {
        using var reader = new StreamReader(request.Body);
        var order = Parse<Order>(await reader.ReadToEndAsync());
        var table = Parse<Table>(order.Content);
        if (order.Operation is not ("read" or "update") || table.SaveKeys.Exists(static key => key is null))
        {
            return Results.BadRequest();
        }

        lock (_lock)
        {
            if (!_accounts.TryGetValue(order.UserId, out var account))
            {
                return Results.NotFound();
            }

            return order.Operation == "read" ? Read(account, table) : Update(account, order.PrivateId, table);
        }
    }

    /// <summary>Returns the requested values, or all values of the table if the request names no keys.</summary>
    private IResult Read(Account account, Table asked)
    {
        var keys = new List<Key>();
        foreach (var (name, value) in account.Tables.GetValueOrDefault(asked.TableName) ?? [])
        {
            var type = asked.SaveKeys.Count == 0 ? UnknownType : asked.SaveKeys.Find(key => key.KeyName == name)?.Type;
            if (type is not null)
            {
                keys.Add(new Key(name, type, value));
            }
        }

        _print($"Account {account} read {keys.Count} values of {asked.TableName}");
        return Results.Json(new Table(asked.TableName, keys), s_json);
    }

    private IResult Update(Account account, string privateId, Table table)
    {
        if (account.Owner != Digest(privateId))
        {
            return Results.StatusCode(StatusCodes.Status403Forbidden);
        }

        var values = account.Tables.GetValueOrDefault(table.TableName) ?? [];
        account.Tables[table.TableName] = values;
        foreach (var key in table.SaveKeys)
        {
            values[key.KeyName] = key.Value?.ToString() ?? "";
        }

        Keep(account);
        _print($"Account {account} changed {table.SaveKeys.Count} values of {table.TableName}");
        return Results.Json(table, s_json);
    }

    private void Keep(Account account)
    {
        PrivateFile.Write(Path.Combine(_folder, account.Id + ".json"), JsonSerializer.Serialize(account, s_json));
        _accounts[account.Id] = account;
    }

    private sealed record Account(string Id, string Owner, Dictionary<string, Dictionary<string, string>> Tables)
    {
        /// <summary>Returns only the start of the id, because the whole one is enough to read the account.</summary>
        public override string ToString() => Id[..6];
    }

    private sealed record Order(string Operation, string UserId, string PrivateId, string Content);

    private sealed record Table(string TableName, List<Key> SaveKeys);

    private sealed record Key(string KeyName, string Type, object? Value);
}
