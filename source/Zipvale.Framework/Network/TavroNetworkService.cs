/*
 * Holds the player's record and the app distributor in static members and runs their start-up.
 * LoadProfile must come before Initialize: it creates User and fills in the id state and app list
 * that Initialize then reports. Initialize takes effect once, until the engine empties the world
 * and the handler from the static constructor clears the state.
 */
using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The player's data that the maker's games share. Its state is static, so that every module can read it.
/// </summary>
public sealed class TavroNetworkService : ITavroNetworkService
{
    private static bool s_initialized;

    private readonly AppsQueryService _queryService = new();

    static TavroNetworkService() =>
        Application.WorldEmptied += static () => (s_initialized, User, Distributor) = (false, null, null);

    public static TavroNetworkUser? User { get; private set; }
    public static IAppDistributor? Distributor { get; internal set; }

    [MemberNotNullWhen(true, nameof(User), nameof(UserTelemetry))]
    public static bool IsReady => s_initialized && User is not null && UserTelemetry is not null;

    public static TavroNetworkTracking? UserTelemetry => User?.UserTelemetry;

    public static string CampaignTokenPrefix => "TN_" + TavroProjectSettings.ProjectShortCode;

    /// <summary>The format string of a creative's address; {0} stands for the creative's path.</summary>
    public static string Uri => TavroNetworkSettings.ContentAddress + "prod/{0}";

    public void LoadProfile()
    {
        User = new TavroNetworkUser();
        TavroUserData.Instance.Load();
        // LogInstall later uses this to tell a first install from a reinstall, so it must be set
        // before Initialize.
        User.UserTelemetry.TavroIDCreated = TavroUserData.Instance.NewPrivateId;
        User.UserTelemetry.ListOfInstalledApps = _queryService.GetListOfInstalledApps();
        TavroNetworkTelemetry.SetAgeGateListOfInstalledApps();
    }

    public void SaveUserData() => User?.SaveTelemetry();

    public void Initialize()
    {
        if (s_initialized)
        {
            return;
        }

        // Set before the work, so a call made during start-up returns at once. Without a User the
        // steps on it are skipped, and calling again does not make up for them.
        s_initialized = true;
        User?.InitializeUserTelemetry(TavroProjectSettings.ProjectShortCode);
        if (!DataServerClient.IsInstanceNull)
        {
            DataServerClient.Instance.Add(new TavroNetworkParameterProvider());
        }

        CreateAppDistributor();
        ApplicationPauseHelper.Init();
        User?.BuildUserProperties();
        User?.LogInitEvents();
    }

    private static void CreateAppDistributor() => Distributor = new GooglePlay();
}
