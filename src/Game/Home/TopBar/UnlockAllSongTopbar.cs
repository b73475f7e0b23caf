using Starlume.Engine;

namespace Starlume;

/// <summary>The top bar's button that opens the membership offer. Beside the kid-mode control it keeps still.</summary>
public sealed class UnlockAllSongTopbar : Component
{
    public Node buttonGlowFX = null!;
    public Node buttonParticle = null!;
    public ClipPlayer buttonAnimator = null!;

    public override void OnEnable()
    {
        var isLively = !ABTestManager.Instance.IsABTestKidMode;
        buttonGlowFX.Active = isLively;
        buttonParticle.Active = isLively;
        if (isLively) buttonAnimator.Play("shine");
        else buttonAnimator.Stop();
    }

    [Bindable]
    public void OpenVipSubscriptionPopup()
    {
        VipSubcriptionCtrl.OpenVipSubPopup("home", "menu", "diamond");
        SearchLayout.LogSongSearch(SearchFinishAction.close_search_bar_or_navigate_away);
    }
}
