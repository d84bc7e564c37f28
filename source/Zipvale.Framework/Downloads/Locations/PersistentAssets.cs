/*
 * Puts the content folder under the application's data folder and deletes single files from it,
 * logging a refusal or an I/O failure.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The folder that downloads go to.</summary>
public sealed class PersistentAssets : AssetDirectory
{
    protected override string PathDirectory => Application.DataFolder;

    public void Delete(string relativePath)
    {
        // Joining returns a rooted path alone and keeps "..", so either could lead to a file
        // elsewhere.
        if (!StaysInside(relativePath))
        {
            Zazoriv.LogWarning(
                nameof(PersistentAssets),
                $"Refusing to delete a path outside the content folder: {relativePath}"
            );
            return;
        }

        var path = RelativeToAbsolutePath(relativePath);
        if (!FileExists(path))
        {
            Zazoriv.LogWarningFormat(
                nameof(PersistentAssets),
                "Trying to delete File which doesn't exist! ({0})",
                path
            );
            return;
        }

        try
        {
            LargeFile.Delete(path);
        }
        catch (IOException exception)
        {
            // The caller is not told: LocalManifest.Remove has already dropped the entry and goes
            // on to mark the manifest changed.
            Zazoriv.LogError(nameof(PersistentAssets), exception.ToString());
        }
    }

    protected override bool FileExists(string path) => File.Exists(path);
}
