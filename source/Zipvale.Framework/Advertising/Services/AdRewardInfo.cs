/*
 * Carries the currency, amount and advertisement id of one reward; only the amount can change
 * after construction, so AdWrapper keeps one instance and overwrites its amount at each show.
 */
namespace Zipvale.Framework;

/// <summary>The reward for watching an ad.</summary>
public sealed class AdRewardInfo(
    string currencyType = "",
    float amount = AdRewardInfo.DEFAULT_REWARD_VALUE,
    string advertisementID = ""
)
{
    public const float DEFAULT_REWARD_VALUE = 0;

    public enum RewardResult
    {
        None = 0,
        RewardSucces = 1,
        RewardFailed = 2,
    }

    public string AdvertisementID { get; } = advertisementID;
    public float Amount { get; set; } = amount;
    public string CurrencyType { get; } = currencyType;
}
