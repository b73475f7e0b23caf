/*
 * Builds the testers' rows: switches that change a preference or ConsentService.LoadError, calls
 * that run an action, and rows that open a popup. The views that show promotions are opened
 * through OpenWithSamples, which loads the samples first, while both tracking prompts share
 * PromptType.
 */
using Starlume.Engine;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows for what ships switched off or is opened by no screen: banners, app-open ads, consent, promotions.</summary>
internal sealed class AdPlacesGMRows : IGMRows
{
    private const MessagePopupType PromptType = MessagePopupType.Later;

    /// <summary>
    /// Each read builds new rows; the state is not in them but behind their delegates, as in
    /// ConsentService.LoadError, where any error counts as on.
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        GMSwitch.Pref(Services, "Ads: banners (next start)", AdsHelperV2.TestBannersKey),
        GMSwitch.Pref(Services, "Ads: app-open (next start)", AdsHelperV2.TestAppOpenKey),
        GMSwitch.Pref(Services, "Consent: needed (next start)", ConsentService.TestDeviceKey),
        new GMSwitch(Services, "Consent: form fails", () => ConsentService.LoadError != null,
            isOn => ConsentService.LoadError = isOn ? new(1, "Failing for a tester") : null),
        new GMCall(Actions, "Forget the consent", () => Prefs.Delete(ConsentService.AdditionalConsentKey)),
        new GMCall(Actions, "Launch the offer wall", () => AdHelper.Instance.ShowOfferWall("gm")),
        new GMCall(Screens, "Privacy options", () => CMPWrapper.Instance.ShowPrivacyOptionsForm(null)),
        new GMCall(Screens, "Tracking pre-prompt", () => IDFAHelper.ShowIDFAPopup(PromptType)),
        new GMCall(Actions, "Load sample promotions", SamplePromotions.Load),
        new GMScreen(Scenes.CrossPromotionPopup, () => OpenWithSamples(nameof(CrossPromotionPopup))),
        new GMCall(Screens, "Native ad slot", () => OpenWithSamples(nameof(NativeAdPreview))),
        new GMCall(Screens, nameof(ATTConsentPromptPopup),
            () => SceneManager.Instance.OpenPopup(Scenes.ATTConsentPromptPopup, IDFAHelper.PromptData(PromptType))),
    ];

    private static void OpenWithSamples(string view)
    {
        // Has to precede the opening: CrossPromotionPopup reads the promotions once, in OnSet, and
        // would not list ones loaded later.
        SamplePromotions.Load();
        ViewFramework.OpenPopup(view);
    }
}
