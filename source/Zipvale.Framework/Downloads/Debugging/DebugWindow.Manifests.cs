using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The two tabs that list a manifest entry by entry.</summary>
public sealed partial class DebugWindow
{
    private const float EntryButtonWidth = 240;
    private const float EntryButtonHeight = 30;
    private const float SecondsToConfirm = 3;

    private static readonly HashSet<string> s_pendingRemovals = [];

    private static float GetProgressRatio(BulkRequest bulk, string path) =>
        bulk.ActiveRequest is AssetDownloadRequest child && child.RelativePath == path ? child.Progress
        : bulk.RequestQueue.Contains(path) ? 0
        : 1;

    private static string GetProgressText(float ratio) => $"{MathF.Round(ratio * 100)}%";

    private static void DrawIndentedLabelBoldTag(string name, string? value) =>
        Gui.Label($"  <b>{name}:</b> {value}", LabelStyle);

    private static bool EntryButton(string text) => Button(text, true, EntryButtonWidth, EntryButtonHeight);

    private static void DrawLocalEntry(string path, LocalManifestData entry, bool isOutdated)
    {
        DrawIndentedLabelBoldTag(
            "Status",
            entry.Downloading ? "Downloading."
                : isOutdated ? "Out of Date."
                : entry.Exists ? "Up To Date."
                : "Waiting to download."
        );
        if (isOutdated && EntryButton("Update"))
        {
            ManifestManager.UpdateFile(path);
        }

        if (entry.Downloading && ManifestManager.BulkRequest is { } bulk)
        {
            var ratio = GetProgressRatio(bulk, path);
            DrawBar(ratio, GetProgressText(ratio));
        }
    }

    private static IEnumerator RemoveFromPending(string path)
    {
        yield return new WaitForUnscaledSeconds(SecondsToConfirm);
        s_pendingRemovals.Remove(path);
    }

    private void DrawManifest(Manifest? manifest)
    {
        var outdated = ManifestManager.OutdatedFiles;
        foreach (var path in manifest ?? Enumerable.Empty<string>())
        {
            if (manifest![path] is not { } entry)
            {
                continue;
            }

            var isForThisPlatform = ManifestManager.IsFileForCurrentPlatform(path);
            using var enabled = Gui.Enabled(isForThisPlatform || manifest is LocalManifest);
            using var box = Gui.Group();
            Gui.Label($"<b>{path}</b>", LabelStyle);
            DrawIndentedLabelBoldTag("Hash", entry.Hash);
            DrawIndentedLabelBoldTag("Date", entry.Date);
            if (entry is LocalManifestData local)
            {
                DrawLocalEntry(path, local, outdated.Contains(path));
            }
            else if (isForThisPlatform && ManifestManager.LocalManifest is { } wanted)
            {
                DrawServerEntry(path, wanted);
            }
        }
    }

    private void DrawServerEntry(string path, LocalManifest local)
    {
        if (!local.Contains(path))
        {
            if (EntryButton("<color=green>Add to Local Manifest</color>"))
            {
                local.AddFromServerManifest(path, saveImmediate: true);
            }
        }
        else if (s_pendingRemovals.Contains(path))
        {
            if (EntryButton("<color=red><b>Confirm Remove?</b></color>"))
            {
                local.Remove(path, saveImmediate: true);
                s_pendingRemovals.Remove(path);
            }
        }
        else if (EntryButton("<color=red>Remove from Local Manifest</color>"))
        {
            s_pendingRemovals.Add(path);
            StartRoutine(RemoveFromPending(path));
        }
    }
}
