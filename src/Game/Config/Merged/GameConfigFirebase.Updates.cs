namespace Starlume;

public sealed partial class GameConfigFirebase
{
    public string linkUpdateGame = Deployment.StorePage; // opened by the update step
    public int versionCodeForceUpdate; // version code below which an update is forced
    public float TIME_WAIT_LOAD_MENU = 1f; // seconds before the menu scene loads
    public string appleMusicLink = Deployment.MusicService;
    public bool showAppleMusicButton;
    public ForceUpdateConfig forceUpdateConfig = new();
    public string termsOfUserLinkIOS = Deployment.TermsOfUse; // terms of use and privacy policy links
    public string privatePolicesIOS = Deployment.PrivacyPolicy;
    public RequireUpdateConfig? requireUpdateConfig; // update popup settings
    public int dayDiffShowBanner;
    public int levelShowBottomBar = 1; // level from which the bottom bar shows
    public bool showBottomBar;
}
