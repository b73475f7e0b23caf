/*
 * Settings of one edition as plain data, with a lookup that decides by country about the banner on
 * day 0.
 */
namespace Starlume;

/// <summary>Settings of the spin-off edition.</summary>
public sealed class GameSpinoffConfig
{
    public int ISAdsInterval = 15;
    public bool me_start15_ads = true;
    public int[]? tutorialsongIds;
    public float limitTimePush = 0.12f;
    public bool backToResultScreenWhenTimeOutEndlessMode = true;
    public bool enableUnlockToFreePlay;
    public bool enable3FSFreeASong = true;
    public string[]? countryEnableBannerDay0; // lower-case country codes

    /// <summary>
    /// Lowers just the argument, so "VN" finds the entry "vn". A missing list answers false.
    /// </summary>
    public bool CheckCountryShowBannerDay0(string countryCode) =>
        countryEnableBannerDay0?.Contains(countryCode.ToLowerInvariant()) ?? false;
}
