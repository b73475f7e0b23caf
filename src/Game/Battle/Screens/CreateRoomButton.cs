using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Stands on the button for a new room, and highlights it for a member who was sent there to try it.</summary>
public sealed class CreateRoomButton : Component
{
    private const string TextKey = "new.onboarding.privateroom3";

    public Node btnRect = null!;

    /// <summary>Takes the touches while the menu comes up.</summary>
    public Node blockScreen = null!;

    public override void OnEnable() => StartRoutine(CheckShowOnboardingOnFlow());

    public override void OnDisable() => blockScreen.Active = false;

    public IEnumerator CheckShowOnboardingOnFlow()
    {
        blockScreen.Active = true;
        while (!btnRect.ActiveInHierarchy) yield return null;
        yield return Wait.Seconds(0.5f);
        blockScreen.Active = false;
        if (!GlobalService.Instance.isPrivateRoomOnboarding) yield break;
        OnboardingManager.Instance.AppendVip(
            btnRect, btnRect, Localization.GetOr(TextKey, "Create your own room"),
            (int)OnboardingManager.TOOLTIPPOS.BOTTOM, fontSize: 30, lockBackgroundTouch: true, delay: 0.25f, haveExit: true,
            onShow: static () => AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.create_room),
            onHighlightClick: static () => AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.create_room),
            onExit: static () =>
            {
                GlobalService.Instance.isPrivateRoomOnboarding = false;
                AnalyticsHelper.LogTutorialExitClick(FeatureScreen.create_room);
            });
    }
}
