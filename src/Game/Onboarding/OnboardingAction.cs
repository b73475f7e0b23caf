/*
 * Queues the highlights that explain the tabs of the home's bottom bar. Each Execute settles the
 * text, the delay and the event name, then passes them to Introduce, which appends a highlight to
 * the queue of OnboardingManager. Logging and saving wait in onShow, so a highlight that is
 * dropped before it appears leaves no trace.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Introduces one tab of the home's bottom bar.</summary>
public abstract class OnboardingAction
{
    /// <summary>
    /// In seconds. The manager keeps the pointer off for this long, and checks again at this
    /// interval while the screen is busy.
    /// </summary>
    protected const float Delay = 0.25f;

    /// <param name="rect">The tab's button.</param>
    public abstract void Execute(Node? rect);

    protected void Introduce(Node? rect, string textKey, float delay, string shownEvent, Action? onShow = null)
    {
        if (!rect.Alive()) return;
        OnboardingManager.Instance.Append(rect, Localization.Get(textKey), (int)OnboardingManager.TOOLTIPPOS.TOP, delay: delay,
            dontNotifyHighlightCallback: true, onShow: () =>
            {
                AnalyticsHelper.LogWithAccumulatedCount(shownEvent);
                onShow?.Invoke();
            });
    }
}

public sealed class OnboardingCosmeticShopBottom : OnboardingAction
{
    public override void Execute(Node? rect)
    {
        if (rect is { Active: true }) Introduce(rect, "new.onboarding.home.cosmetic_shop", Delay, "event_tutorial_shop_button_shown");
    }
}

public sealed class OnboardingMissionBottom : OnboardingAction
{
    public override void Execute(Node? rect)
    {
        if (rect is { Active: true }) Introduce(rect, "new.onboarding.home.mission", Delay, "event_tutorial_mission_button_shown");
    }
}

public sealed class OnboardingBattleBottom : OnboardingAction
{
    /// <summary>
    /// A hidden tab is queued too, with 0.25 seconds in which to appear; if it is still hidden at
    /// its turn, the manager drops it.
    /// </summary>
    public override void Execute(Node? rect) =>
        Introduce(rect, "new.onboarding.home.battle", rect is { Active: true } ? 0 : Delay, "event_tutorial_battle_button_shown");
}

public sealed class OnboardingDiscoverBottom : OnboardingAction
{
    public override void Execute(Node? rect)
    {
        // Read once, when queued, so the text and the keys saved on showing agree.
        var hasPlaylists = PlayerDataService.Instance.GetVipPass() && ABTestManager.Instance.IsPlaylistEnabled;
        var key = hasPlaylists ? "new.onboarding.home.discovery.withplaylist" : "new.onboarding.home.discovery";
        Introduce(rect, key, 0, "event_tutorial_discover_button_shown", () =>
        {
            Prefs.SetInt(OnboardingManager.PREF_ONBOARDING_HOME, 1);
            if (hasPlaylists) Prefs.SetInt(OnboardingManager.PREF_ONBOARDING_ZELMIX_GIFT, 1);
            Prefs.Save();
        });
    }
}
