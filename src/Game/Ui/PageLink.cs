using Starlume.Engine;

namespace Starlume;

/// <summary>The pages of the game's own site.</summary>
public enum WebPage { Fans, Terms, Privacy }

/// <summary>Hides a link as long as its page does not exist.</summary>
public sealed class PageLink : Component
{
    public WebPage page;

    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    private string Address => page switch
    {
        WebPage.Fans => Remote.FAN_PAGE_URL,
        WebPage.Terms => Remote.termsOfUserLinkIOS,
        _ => Remote.privatePolicesIOS,
    };

    public override void OnEnable()
    {
        if (!Deployment.HasPage(Address)) Node.Active = false;
    }
}
