using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Shows developers the manifests, the running update and the log, and lets them refresh, download and remove content.
/// Debug builds only. Sizes are in units of a screen of 1024 by 768.
/// </summary>
public sealed partial class DebugWindow : SingletonComponent<DebugWindow>
{
    private const float Width = 1024;
    private const float Height = 768;
    private const float ToolbarButtonHeight = 40;
    private const float ButtonHeight = 50;
    private const float ButtonWidth = Width / 10;

    private static readonly string[] s_tabNames = ["Overview", "Server Manifest", "Local Manifest", "Console"];
    private static readonly List<string> s_console = [];
    private static Func<bool>? s_shouldShowDebugButton;
    private static bool s_isShowing;
    private static bool s_keepsAtBottom;
    private static TabType s_activeTab;

    static DebugWindow() =>
        Application.WorldEmptied += static () =>
        {
            (s_isShowing, s_keepsAtBottom, s_activeTab, s_shouldShowDebugButton) = (
                false,
                false,
                TabType.Overview,
                null
            );
            s_console.Clear();
            s_pendingRemovals.Clear();
        };

    /// <summary>While a handler returns false, the button that opens the window is not drawn.</summary>
    public static event Func<bool>? ShouldShowDebugButton
    {
        add => s_shouldShowDebugButton = s_shouldShowDebugButton - value + value;
        remove => s_shouldShowDebugButton -= value;
    }

    public enum TabType
    {
        Overview = 0,
        Server = 1,
        Local = 2,
        Console = 3,
    }

    /// <summary>Pixels for each unit.</summary>
    private static float Scale => MathF.Min(Screen.Width / Width, Screen.Height / Height);

    private static GuiStyle HeaderStyle =>
        LabelStyle with
        {
            FontSize = (int)(26 * Scale),
            Alignment = new Vector2(0.5f),
            Padding = (int)(12 * Scale),
        };

    private static GuiStyle LabelStyle => Gui.LabelStyle with { FontSize = (int)(16 * Scale), IsRichText = true };

    private static GuiStyle ButtonStyle => Gui.ButtonStyle with { FontSize = (int)(14 * Scale), IsRichText = true };

    public static void SetWindowVisibility(bool isVisible) => s_isShowing = isVisible;

    public void Show() => s_isShowing |= Application.IsDevelopmentBuild;

    public void Hide() => s_isShowing &= !Application.IsDevelopmentBuild;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Application.IsDevelopmentBuild)
        {
            Log.Written += HandleLog;
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Log.Written -= HandleLog;
    }

    protected override void OnImmediateDraw()
    {
        base.OnImmediateDraw();
        if (!Application.IsDevelopmentBuild)
        {
            return;
        }

        if (s_isShowing)
        {
            DrawDebugWindow();
        }
        else if (s_shouldShowDebugButton?.Invoke() != false)
        {
            DrawDebugWindowButton();
        }
    }

    private static void HandleLog(LogType type, string text)
    {
        lock (s_console)
        {
            s_console.Add(text);
        }
    }

    private static void DrawDebugWindowButton()
    {
        if (AssetDownloaderConfiguration.Instance.OrNull() is not { ShowButton: true, ButtonAnchor: var anchor })
        {
            return;
        }

        var size = new Vector2(ButtonWidth, ButtonHeight) * Scale;
        var x = Share(AssetDownloaderEditorAnchor.Left, AssetDownloaderEditorAnchor.Right) * (Width * Scale - size.X);
        var y = Share(AssetDownloaderEditorAnchor.Top, AssetDownloaderEditorAnchor.Bottom) * (Height * Scale - size.Y);
        s_isShowing = Gui.Button(
            new Rect(x, y, size.X, size.Y),
            "Asset\nDownloader\nDebug Window",
            ButtonStyle with
            {
                FontSize = (int)(11 * Scale),
            }
        );

        float Share(AssetDownloaderEditorAnchor start, AssetDownloaderEditorAnchor end) =>
            anchor.HasFlag(start) ? 0
            : anchor.HasFlag(end) ? 1
            : 0.5f;
    }

    private static bool Button(string text, bool isEnabled, float width, float height)
    {
        using var enabled = Gui.Enabled(isEnabled);
        return Gui.Button(text, ButtonStyle, new Vector2(width, height) * Scale);
    }

    private static void DrawToolbar()
    {
        const float width = 119;
        foreach (var tab in Enum.GetValues<TabType>())
        {
            s_activeTab = Button(s_tabNames[(int)tab], s_activeTab != tab, width, ToolbarButtonHeight)
                ? tab
                : s_activeTab;
            Gui.Beside();
        }

        Gui.Beside(fromRight: 4 * ButtonWidth * Scale + 12);
        if (Button("Update", true, ButtonWidth, ToolbarButtonHeight))
        {
            ManifestManager.UpdateFiles(ManifestManager.OutdatedFiles);
        }

        Gui.Beside();
        if (Button("Download All", true, ButtonWidth, ToolbarButtonHeight))
        {
            ManifestManager.DownloadAll();
        }

        Gui.Beside();
        s_keepsAtBottom &= !Button("Free Scroll", s_keepsAtBottom, ButtonWidth, ToolbarButtonHeight);
        Gui.Beside();
        s_keepsAtBottom |= Button("Fixed Scroll", !s_keepsAtBottom, ButtonWidth, ToolbarButtonHeight);
    }

    private static void DrawOverview()
    {
        var bulk = ManifestManager.BulkRequest;
        if (bulk is not null)
        {
            using var box = Gui.Group();
            var (count, active) = (bulk.ChildRequestCount, ManifestManager.LocalManifest?.ActiveDownloadCount ?? 0);
            DrawBar(
                ManifestManager.UpdateProgress,
                active == 0 ? "Complete" : $"Downloading file {count - active + 1} of {count}"
            );
            Gui.Space(10 * Scale);
            var child = bulk.ActiveRequest as AssetDownloadRequest;
            DrawBar(child?.Progress ?? 0, active == 0 || child is null ? "None" : child.RelativePath);
        }

        const float width = 326;
        var pause = PauseManager.Instance;
        Gui.Space(10 * Scale);
        if (Button(pause.IsPaused ? "Resume" : "Pause", bulk is not null, width, ButtonHeight))
        {
            (pause.IsPaused ? pause.Resume : (Action)pause.Pause)();
        }

        Gui.Beside();
        if (
            Button(
                "Clear All Downloaded Assets",
                Directory.Exists(ManifestManager.PersistentDataPath),
                width,
                ButtonHeight
            )
        )
        {
            ClearAll();
        }

        Gui.Beside();
        if (Button("Refresh Manifest", !ManifestManager.IsUpdating, width, ButtonHeight))
        {
            ManifestManager.InitializeManifest();
        }
    }

    private static void DrawBar(float ratio, string text) =>
        ProgressBar.Draw(ratio, text, Width * Scale, Height * Scale);

    private static void ClearAll()
    {
        foreach (var path in ManifestManager.LocalManifest ?? [])
        {
            ManifestManager.LocalManifest!.Remove(path, saveImmediate: false);
        }

        SafeFile.FinishWrites();
        WorkingFile.Abandoned.Wait();
        Directory.Delete(ManifestManager.PersistentDataPath, recursive: true);
    }

    private static void DrawConsole()
    {
        var style = LabelStyle;
        lock (s_console)
        {
            foreach (var message in s_console)
            {
                Gui.Label(message, style);
            }
        }
    }

    private void DrawDebugWindow()
    {
        var area = new Rect(0, 0, Width * Scale, Height * Scale);
        var hide = new Rect(area.XMax - ButtonWidth * Scale - 4, 2, ButtonWidth * Scale, ButtonHeight * Scale);
        // The window cannot be moved: the area that results from dragging is discarded.
        var dragged = area;
        using var window = Gui.Window("Asset Downloader Debug Window", ref dragged, HeaderStyle);
        s_isShowing = !Gui.Button(hide, "Hide", ButtonStyle);
        DrawToolbar();
        using var content = Gui.Scroll(s_tabNames[(int)s_activeTab], staysAtEnd: s_keepsAtBottom);
        switch (s_activeTab)
        {
            case TabType.Overview:
                DrawOverview();
                break;
            case TabType.Console:
                DrawConsole();
                break;
            default:
                DrawManifest(
                    s_activeTab == TabType.Server ? ManifestManager.ServerManifest : ManifestManager.LocalManifest
                );
                break;
        }
    }
}
