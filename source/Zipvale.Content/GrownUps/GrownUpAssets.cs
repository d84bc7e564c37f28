/*
 * Registers factories for two data assets under their paths: the access code gate and the settings
 * configuration. Both are static lambdas, so the objects are created when a factory runs, not
 * during Register.
 */
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.GrownUps;

/// <summary>The settings with their three long texts, and the access code.</summary>
internal sealed class GrownUpAssets : AssetGroup
{
    public override void Register()
    {
        Resources.Register(AccessCodeAgeGate.Path, static () => DataAsset.Create<AccessCodeAgeGate>());
        Resources.Register(
            SettingsInitializer.ConfigurationPath,
            static () =>
                DataAsset.Create<SettingsConfiguration>(static settings =>
                {
                    // The three long texts are separate configuration objects, created together
                    // with the settings that refer to them.
                    settings._privacyPolicyConfiguration = DynamicConfiguration.Create<PrivacyPolicyConfiguration>();
                    settings._userAgreementConfiguration = DynamicConfiguration.Create<UserAgreementConfiguration>();
                    settings._helpAndFaqConfiguration = DynamicConfiguration.Create<HelpAndFaqConfiguration>();
                })
        );
    }
}
