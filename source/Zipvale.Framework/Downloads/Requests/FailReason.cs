namespace Zipvale.Framework;

/// <summary>Why a download failed; <see cref="ErrorMessages"/> has the message for it.</summary>
public enum FailReason
{
    None = 0,
    Cancelled = 1,
    CannotConnectToInternet = 2,
    DiskFull = 3,

    /// <summary>The server did not deliver the file: an error, no answer, a part of it, or something else.</summary>
    InvalidResponse = 4,

    /// <summary>The path is empty, leaves the content folder, or is of no known type.</summary>
    InvalidRequest = 5,
    ManifestOfflineRequiresDownload = 6,
    TimeOut = 7,
}
