/*
 * Rebuilds its text when enabled and whenever a message announces a new reward count or language.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A label followed by the diamond videos that are left today: "Free (3/5)".</summary>
public sealed class LableLimitVideo_UI : Component
{
    public UiText? lblLimitVideo;
    public string localizeID = "";

    public override void OnEnable()
    {
        this.Listen(MessageBusType.RewardRubyCount, Refresh);
        this.Listen(MessageBusType.LanguageChanged, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        if (!lblLimitVideo.Alive()) return;
        var text = Localization.Get(localizeID);
        // With a daily limit below 1 there is nothing to count, so the label stands alone.
        lblLimitVideo.Text = DiamondVideoLimit.PerDay < 1 ? text : $"{text} ({DiamondVideoLimit.Left}/{DiamondVideoLimit.PerDay})";
    }
}
