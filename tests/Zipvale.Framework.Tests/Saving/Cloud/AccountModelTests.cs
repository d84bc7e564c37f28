using System.Globalization;
using System.Text.Json.Nodes;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Saving.Cloud;

/// <summary>
/// Does random things on three computers that share an account, and compares all values with what was saved. A failure
/// prints the shortest row of steps that still causes it. To debug it, pass these steps to <see cref="Play"/>.
/// </summary>
public sealed class AccountModelTests : CloudTest
{
    private const int StepsPerRound = 24;

    /// <summary>Larger values are refused by the server.</summary>
    private const int LargestValue = 1_000_000;

    private static readonly Key[] s_keys =
    [
        new("CogsA", KeyValue.IntType),
        new("Skill", KeyValue.FloatType),
        new("Level_1", KeyValue.IntType),
        new("Name", KeyValue.StringType),
        new("Secret", KeyValue.StringType, IsSecure: true),
        new("Coins", KeyValue.IntType, IsSecure: true),
        new("Late", KeyValue.IntType),
    ];

    /// <summary>All steps, some of them more than once so that they are drawn more often.</summary>
    private static readonly Kind[] s_kinds =
    [
        .. Enum.GetValues<Kind>(),
        .. (Kind[])[Kind.Save, Kind.Save, Kind.Save, Kind.SaveEarly, Kind.Switch, Kind.Switch, Kind.Wait, Kind.Wait],
        .. (Kind[])[Kind.Fault, Kind.Rest],
    ];

    /// <summary>What the server has stored.</summary>
    private readonly Dictionary<Key, int> _account = [];

    /// <summary>What the account held when the current computer was turned on.</summary>
    private Dictionary<Key, int> _accountBefore = [];

    private Computer[] _computers = [];
    private Computer? _computer;
    private Key? _overridden;
    private Fault _fault;
    private int _lastValue;
    private string? _failure;

    private enum Kind
    {
        Save,
        SaveAgain,
        SaveTooLarge,
        SaveEarly,
        SaveAgainEarly,
        Remove,
        Override,
        DamageFile,
        DamagePreferences,
        DamageBoth,
        Restart,
        Crash,
        Update,
        Switch,
        Fault,
        SetClock,
        Wait,

        /// <summary>Restarts without a fault, and waits until the account must have every value.</summary>
        Rest,
    }

    private enum Fault
    {
        None,
        Offline,
        ServerFails,
        ResponseIsLost,
    }

    [Theory]
    [InlineData(10)]
    [InlineData(3000, Explicit = true)]
    public void NoValueThatWasSavedLastIsLost(int rounds)
    {
        HttpRequest.Exchange = Exchange;
        for (var seed = 1; seed <= rounds; seed++)
        {
            var dice = new Random(seed);
            Step[] steps = [.. Enumerable.Range(0, StepsPerRound).Select(_ => Draw(dice)), new(Kind.Rest, 0, 0)];
            if (Play(steps) is { } failure)
            {
                Assert.Fail($"Round {seed}: {Shorten(ref steps, failure)}\n{string.Join(",\n", steps)}");
            }
        }
    }

    private static Step Draw(Random dice) =>
        new(s_kinds[dice.Next(s_kinds.Length)], dice.Next(s_keys.Length), dice.Next(60));

    private string Shorten(ref Step[] steps, string failure)
    {
        for (var i = steps.Length - 1; i >= 0; i--)
        {
            Step[] fewer = [.. steps[..i], .. steps[(i + 1)..]];
            if (Play(fewer) is { } remaining)
            {
                // Earlier steps may have become superfluous, and so may later ones.
                (steps, failure, i) = (fewer, remaining, fewer.Length);
            }
        }

        return failure;
    }

    /// <summary>Returns what went wrong, or null.</summary>
    private string? Play(params Step[] steps)
    {
        Application.Restart();
        KeepOnly();
        _account.Clear();
        _computers = [.. "ABC".Select(static name => new Computer(Path.Combine(DataFolder, $"{name}")))];
        (_computer, _overridden, _fault, _lastValue, _failure) = (null, null, Fault.None, 0, null);
        TurnOn(_computers[0]);
        foreach (var step in steps)
        {
            Do(step.Kind, s_keys[step.Key], step.Number);
            CheckStore();
            if (_failure is not null)
            {
                break;
            }
        }

        TurnOff();
        return _failure;
    }

    private void Do(Kind kind, Key key, int number)
    {
        var computer = _computer!;
        switch (kind)
        {
            case Kind.Save:
                Save(key, ++_lastValue);
                break;
            case Kind.SaveAgain:
                SaveAgain();
                break;
            case Kind.SaveTooLarge:
                Save(key, ++_lastValue + LargestValue);
                break;
            case Kind.SaveEarly:
                TurnOff();
                var isKept = computer.KeepsPlainValues && !key.IsSecure;
                TurnOn(computer, () => Save(key, ++_lastValue, mayBeDefault: !CloudSaving.IsReadComplete && !isKept));
                break;
            case Kind.SaveAgainEarly:
                TurnOff();
                TurnOn(computer, SaveAgain);
                break;
            case Kind.Remove:
                Store.Remove(key.Name);
                computer.Values.Remove(key);
                break;
            case Kind.Override:
                TurnOff();
                _overridden = key;
                TurnOn(computer);
                break;
            case Kind.DamageFile:
                Damage(computer, hitsFile: true, hitsPreferences: false);
                break;
            case Kind.DamagePreferences:
                Damage(computer, hitsFile: false, hitsPreferences: true);
                break;
            case Kind.DamageBoth:
                Damage(computer, hitsFile: true, hitsPreferences: true);
                break;
            case Kind.Restart:
                TurnOff();
                TurnOn(computer);
                break;
            case Kind.Crash:
                TurnOff(isCrash: true);
                TurnOn(computer);
                break;
            case Kind.Update:
                TurnOff();
                computer.IsUpdated = true;
                TurnOn(computer);
                break;
            case Kind.Switch:
                TurnOff();
                TurnOn(_computers[number % _computers.Length]);
                break;
            case Kind.Fault:
                _fault = (Fault)(number % 4);
                SetReachability();
                break;
            case Kind.SetClock:
                SetClock(DateTime.UnixEpoch.AddYears(number));
                break;
            case Kind.Wait:
                WaitFast(number);
                break;
            case Kind.Rest:
                TurnOff();
                _fault = Fault.None;
                TurnOn(computer);
                WaitFast(100);
                CheckAccount();
                break;
        }

        void SaveAgain()
        {
            if (key.Read() is not 0 and var value)
            {
                key.Write(value);
            }
        }
    }

    /// <summary>Restarts without the signed file, the preferences or both, and without their backups.</summary>
    private void Damage(Computer computer, bool hitsFile, bool hitsPreferences)
    {
        foreach (var key in s_keys.Where(static key => key.IsSecure))
        {
            // After its removal, a key is a plain one.
            Store.AddEncryptedKey(key.Name);
        }

        TurnOff();
        computer.KeepsPlainValues = !hitsPreferences && (computer.HasRead || computer.KeepsPlainValues);
        computer.HasRead = false;
        if (hitsFile)
        {
            Overwrite("files/SaveManager", "*");
        }

        if (hitsPreferences)
        {
            Overwrite("", "preferences*.json");
        }

        foreach (var key in s_keys)
        {
            if (key.IsSecure ? hitsFile : hitsPreferences)
            {
                computer.Values.Remove(key);
                computer.Unsent.Remove(key);
            }
        }

        TurnOn(computer);

        void Overwrite(string folder, string pattern)
        {
            foreach (var file in Directory.GetFiles(Path.Combine(computer.Folder, folder), pattern))
            {
                File.WriteAllText(file, "{");
            }
        }
    }

    private void TurnOn(Computer computer, Action? beforeCloudSavingStarts = null)
    {
        if (!Directory.Exists(computer.Folder))
        {
            Directory.CreateDirectory(computer.Folder);
            if (_computer is not null)
            {
                File.Copy(
                    Path.Combine(_computer.Folder, DeviceBackup.FileName),
                    Path.Combine(computer.Folder, DeviceBackup.FileName)
                );
            }
        }

        (_computer, _accountBefore) = (computer, new(_account));
        Application.DataFolder = computer.Folder;
        Device.ForgetIdentifier();
        Preferences.Open(computer.Folder);
        MoreKeys = computer.IsUpdated ? ["Coins", "Late"] : ["Coins"];
        Resources.Unload(Resources.Require<CloudKeys>(CloudSaving.SaveKeysPath));

        DataAsset.Create<SavingInitializer>().Initialize();
        Store.AddEncryptedKey("Coins");
        if (_overridden is not null)
        {
            Store.Overrides[_overridden.Name] = LargestValue;
        }

        beforeCloudSavingStarts?.Invoke();
        StartClient();
        SetReachability();
        DataAsset.Create<CloudInitializer>().Initialize();
        Cloud.ReadComplete += OnReadComplete;
    }

    private void TurnOff(bool isCrash = false)
    {
        // Otherwise, it would be left to chance whether the last request reaches the server.
        Await(static () => !IsWaitingForThreads);
        if (CloudSaving.IsReadComplete)
        {
            OnReadComplete();
        }

        if (isCrash)
        {
            Store.Save();
            Application.Restart();
        }
        else
        {
            Application.End();
        }
    }

    private void SetReachability() =>
        TavroInternetReachability.Instance.NetworkReachability = (int)(
            _fault == Fault.Offline ? NetworkKind.None : NetworkKind.LocalNetwork
        );

    /// <summary>Lets game time pass, a second in each frame.</summary>
    private static void WaitFast(int seconds)
    {
        Time.Scale = 10;
        for (var i = 0; i < seconds; i++)
        {
            Settle();
            Frame();
        }

        Settle();
    }

    private void Save(Key key, int value, bool mayBeDefault = false)
    {
        _computer!.Values[key] = value;
        if (IsDeclared(key) && (!mayBeDefault || _computer.Unsent.ContainsKey(key)))
        {
            _computer.Unsent.TryAdd(key, []);
            _computer.Unsent[key].Add(value);
        }

        key.Write(value);
    }

    private bool IsDeclared(Key key) => key.Name != "Late" || _computer!.IsUpdated;

    /// <summary>
    /// The account's values have replaced all that had not been changed here, and what it lacks is to be sent.
    /// </summary>
    private void OnReadComplete()
    {
        if (_computer!.HasRead)
        {
            return;
        }

        _computer.HasRead = true;
        foreach (var key in s_keys.Where(IsDeclared))
        {
            if (_accountBefore.TryGetValue(key, out var value))
            {
                var isKept = _computer.KeepsPlainValues && !key.IsSecure && _computer.Values.ContainsKey(key);
                if (!_computer.Unsent.ContainsKey(key) && !isKept)
                {
                    _computer.Values[key] = value;
                }
            }
            else if (!_account.ContainsKey(key) && _computer.Values.TryGetValue(key, out value))
            {
                _computer.Unsent.TryAdd(key, [value]);
            }
        }
    }

    private void CheckStore()
    {
        foreach (var key in s_keys)
        {
            var (value, expected) = (key.Read(), _computer!.Values.GetValueOrDefault(key));
            if (expected == 0 && value == _account.GetValueOrDefault(key))
            {
                // A value that was removed here may come back from the account.
                _computer.Values.Remove(key);
                if (value != 0)
                {
                    _computer.Values[key] = value;
                }
            }
            else if (value != expected)
            {
                _failure ??= $"{key.Name} is {value} in the store, but should be {expected}.";
            }
        }
    }

    private void CheckAccount()
    {
        foreach (var (key, values) in _computer!.Unsent)
        {
            if (_computer.Values.GetValueOrDefault(key) == values[^1] && values[^1] < LargestValue)
            {
                _failure ??=
                    $"{key.Name} is {_account.GetValueOrDefault(key)} in the account, but should be {values[^1]}.";
            }
        }
    }

    private Task<HttpResponseMessage> Exchange(HttpRequestMessage request, CancellationToken cancellation)
    {
        if (_fault == Fault.Offline)
        {
            throw new HttpRequestException("Offline.");
        }

        if (request.RequestUri!.AbsolutePath != "/live/login")
        {
            return HttpRequest.AskServer(request, cancellation);
        }

        var values = request.Content is { } body ? ReadUpdate(body.ReadAsStringAsync(cancellation).Result) : [];
        if (_fault == Fault.ServerFails || values.Exists(static sent => sent.Value > LargestValue))
        {
            return Task.FromResult(Answer(_fault == Fault.ServerFails ? 503 : 413));
        }

        var answer = HttpRequest.AskServer(request, cancellation).Result;
        values.ForEach(sent => Receive(sent.Key, sent.Value));
        return _fault == Fault.None ? Task.FromResult(answer) : throw new HttpRequestException("Lost.");
    }

    /// <summary>Returns the values of an update; other requests have none.</summary>
    private static List<(Key Key, int Value)> ReadUpdate(string body)
    {
        var order = JsonNode.Parse(body)!;
        return (string?)order["operation"] != "update"
            ? []
            :
            [
                .. from record in JsonNode.Parse((string)order["content"]!)!["SaveKeys"]!.AsArray()
                let key = Array.Find(s_keys, key => key.Name == (string)record["KeyName"]!)
                select (key, key.Parse((string)record["Value"]!)),
            ];
    }

    /// <summary>
    /// The account may only receive what was saved on this computer and not sent yet, and any saved value for a key that
    /// it lacks.
    /// </summary>
    private void Receive(Key key, int value)
    {
        var unsent = _computer!.Unsent.GetValueOrDefault(key, []);
        if (!unsent.Contains(value))
        {
            if (_account.TryGetValue(key, out var better) || _computer.Values.GetValueOrDefault(key) != value)
            {
                _failure ??= $"{key.Name} is {better} in the account, and replaced by {value}.";
            }

            unsent.Add(value);
        }

        _account[key] = value;
        if (_fault == Fault.None)
        {
            unsent.RemoveRange(0, unsent.IndexOf(value) + 1);
        }

        _computer.Unsent[key] = unsent;
        if (unsent.Count == 0)
        {
            _computer.Unsent.Remove(key);
        }
    }

    private readonly record struct Step(Kind Kind, int Key, int Number)
    {
        public override string ToString() => $"new(Kind.{Kind}, {Key}, {Number})";
    }

    private sealed record Key(string Name, string Type, bool IsSecure = false)
    {
        public void Write(int value)
        {
            switch (Type)
            {
                case KeyValue.IntType:
                    Store.Save(Name, value);
                    break;
                case KeyValue.FloatType:
                    Store.Save(Name, value + 0.1f);
                    break;
                default:
                    Store.Save(Name, $"{value}");
                    break;
            }
        }

        /// <summary>Returns the saved value, whatever overrides it, or 0 if there is none.</summary>
        public int Read() =>
            Type switch
            {
                KeyValue.IntType => Store.LoadStored(Name, 0),
                KeyValue.FloatType => (int)Store.LoadStored(Name, 0f),
                _ => int.Parse(Store.LoadStored(Name, "0"), CultureInfo.InvariantCulture),
            };

        /// <summary>Reads a value as it is sent.</summary>
        public int Parse(string text)
        {
            text = Type == KeyValue.StringType ? CloudRequest.DeserializeByteString(text) : text;
            return text.Length == 0 ? 0 : (int)float.Parse(text, CultureInfo.InvariantCulture);
        }
    }

    private sealed class Computer(string folder)
    {
        public string Folder => folder;

        /// <summary>What the store must return.</summary>
        public Dictionary<Key, int> Values { get; } = [];

        /// <summary>The values that the account must still get or confirm, oldest first.</summary>
        public Dictionary<Key, List<int>> Unsent { get; } = [];

        public bool HasRead { get; set; }

        /// <summary>Whether the account is only read again for secure values.</summary>
        public bool KeepsPlainValues { get; set; }

        /// <summary>Whether the app's next version is installed, which declares one more key.</summary>
        public bool IsUpdated { get; set; }
    }
}
