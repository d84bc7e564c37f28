using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>Validation: the server names the account that belongs to the private id, and may open one.</content>
public sealed partial class CloudSaving
{
    private readonly RequestAttemptTimer _validationAttemptTimer = new();

    private AccountState _account;

    // The waiting callbacks, which are kept during retries.
    private Action? _onValidateSuccess;
    private Action? _onValidateFailure;

    private enum AccountState
    {
        Unknown,
        Requested,

        /// <summary>
        /// The server has no account for this device and will not create one. This run sends no further requests.
        /// </summary>
        Missing,
        Open,
    }

    public bool IsUserValidated => _account == AccountState.Open;

    private bool CanValidate =>
        _account == AccountState.Unknown
        && _configuration.OrNull() is { DidReceiveDataFromServer: true, Enabled: true }
        && PrivateId.Length > 0
        && (PublicId.Length > 0 || Store.Load(ActivationKey, false));

    public void ValidateUser(Action<bool>? onComplete)
    {
        if (IsUserValidated)
        {
            onComplete?.Invoke(true);
            return;
        }

        ValidateUser(() => onComplete?.Invoke(true), () => onComplete?.Invoke(false));
    }

    public void ValidateUser(Action? validateSuccess, Action? validateFailure)
    {
        _logger.Log("Attempting to validate user...");
        _validationAttemptTimer.Dispose();
        _onValidateSuccess = _onValidateSuccess - validateSuccess + validateSuccess;
        _onValidateFailure += validateFailure;
        if (_account == AccountState.Requested)
        {
            _logger.Log("Validate user in progress. Appending callbacks...");
            return;
        }

        if (!CanValidate)
        {
            LogRefusal();
            EndValidation(_onValidateFailure);
            return;
        }

        _account = AccountState.Requested;
        CloudRequest.Validate(
            _configuration.TargetUrl,
            PublicId,
            PrivateId,
            _configuration.AccountTable,
            _configuration.DistributeNewIDs,
            ValidateSuccess,
            ValidateError
        );
    }

    private void ValidateSuccess(string response)
    {
        if (!IsInternetReachableNow)
        {
            ValidateError(s_unreachable);
            return;
        }

        if (response.Length == 0)
        {
            _logger.Log(
                "Validate user success but empty string received from the server. This could indicate CloudSaving.DistributeNewIDs is false in the configuration file and this device has no pre-existing public ID."
            );
            _account = AccountState.Missing;
        }
        else
        {
            _logger.Log("Validate user success");
            _account = AccountState.Open;
            JoinAccount(response);
        }

        EndValidation(_onValidateSuccess);
    }

    private void JoinAccount(string publicId)
    {
        var isNew = publicId != PublicId;
        LogInfo($"-CloudSaving- User ID is {(isNew ? "new" : "NOT new")}: {publicId}");
        if (isNew)
        {
            CloudUserData.Instance.SavePublicId(publicId);
        }

        // The account may already have values if the private id is older than this run: another computer with the same
        // backup can have opened it.
        var hasNothingToRead = isNew && (IsReadComplete || TavroUserData.Instance.NewPrivateId);
        var sendsAllValues = hasNothingToRead || Store.Load(ForceSyncRequestedKey, false);
        if (hasNothingToRead)
        {
            Routines.Start(CompleteRead());
        }
        else if (!IsReadComplete)
        {
            ReadCloudData();
        }

        if (sendsAllValues)
        {
            // A read goes on, for what this device lacks. It does not replace values that are waiting to be sent.
            TavroTelemetry.LogEvent("CloudSavingReadCancelled");
            ForceSyncLocalData(sendExistingLocalData: true, sendExistingRemoteData: false);
        }
    }

    private void ValidateError(CloudRequestError error)
    {
        _account = AccountState.Unknown;
        var isReachable = IsInternetReachableNow;
        _logger.Log($"Validate user error occurred. Error message: {error.ErrorMessage}.");
        _logger.Log($"Has result: {error.Result}.");
        _logger.Log($"HTTP error code: {error.ResponseCode}.");
        _logger.Log($"Tavro Internet is reachable: {isReachable}");
        if (error.IsTooLarge)
        {
            LogError("-CloudSaving- Validation user error. URI/Payload too long/large.");
            ReportHttpError(error, "validation");
        }

        switch (error.Status)
        {
            case null when !isReachable:
                _onInternetReturn = () => ValidateUser(null, null);
                break;
            case null or < 500 when _validationAttemptTimer.HasAttemptsLeft:
                _validationAttemptTimer.Start(() => ValidateUser(null, null));
                _logger.Log(
                    error.Status is null
                        ? $"Re-attempting to validate user in {_validationAttemptTimer.Delay} seconds..."
                        : $"Due to HTTP error 400 series re-attempting to validate user in {_validationAttemptTimer.Delay} seconds..."
                );
                return;
            case null or < 500:
                _logger.Log("Unable to re-attempt validate user due to timeout. Attempt again next app launch.");
                break;
            case < 600:
                ReportHttpError(error, "validation");
                _logger.Log(
                    "Unable to re-attempt validate user due HTTP error 500 series. Attempt to validate will occur again next app launch."
                );
                break;
        }

        EndValidation(_onValidateFailure);
    }

    private void EndValidation(Action? callbacks)
    {
        _onValidateSuccess = _onValidateFailure = null;
        Listeners.Notify(callbacks);
    }

    private void LogRefusal()
    {
        if (!_logger.DisplayLogs)
        {
            return;
        }

        _logger.Log("Unable to validate user due to one of the following being false.");
        _logger.Log($"User is not validated: {!IsUserValidated}");
        _logger.Log(
            $"Configuration file has been received from the server: {_configuration.OrNull()?.DidReceiveDataFromServer ?? false}"
        );
        _logger.Log($"Tavro user data has finished loading: {!TavroUserData.IsInstanceNull}");
        _logger.Log($"Cloud user data has finished loading: {!CloudUserData.IsInstanceNull}");
        // A missing account rules out further validations in this run, as if one were in progress.
        _logger.Log($"Validation is not in-progress: {_account != AccountState.Missing}");
        _logger.Log($"Configuration instance is not null: {_configuration != null}");
        _logger.Log($"CloudSaving configuration is enabled: {_configuration!.Enabled}");
        _logger.Log($"Private ID is not null/empty: {PrivateId.Length > 0}");
        _logger.Log(
            PublicId.Length > 0
                ? "Public ID is not null/empty: true"
                : $"No Public ID found and SaveManager key \"{ActivationKey}\" (if cloud saving is active) is: {Store.Load(ActivationKey, false)}"
        );
    }
}
