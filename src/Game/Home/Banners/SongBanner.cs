/*
 * Runs the current action on a tap and then logs the tap if parameters were given. The action
 * starts as SwitchTab, and SetBannerClickAction replaces or extends it. SwitchTab looks for the
 * configured tab among the names of MergeSceneType and announces either a scene type or a tab
 * move.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Whether a new tap action replaces the current one or follows it.</summary>
public enum SongBannerSetUpType { OVERRIDE, ADDTIONAL }

/// <summary>The configured banner row of the song list. It leads to a tab of the home or to a category of the list.</summary>
public sealed class SongBanner : Component
{
    public LoadWebImage _image = null!;
    public UiButton _button = null!;
    public MergeSceneType _botNavigation;

    private Dictionary<string, object> _clickEventParam = [];
    private Action? _songBannerClick;

    public string Url
    {
        set
        {
            _image.Node.Active = true;
            // If no picture is alive after the load, a HomeBannerLoader on this node goes back to
            // its built-in banner.
            _image.UpdateImageURL(value, () => Get<HomeBannerLoader>()?.EnableBanner(_image.Picture.Alive()));
        }
    }

    public override void OnCreate()
    {
        _button.Click.Add(OnSongBannerClick);
        // Replaces whatever was set before, so SetBannerClickAction has to come after OnCreate.
        _songBannerClick = SwitchTab;
    }

    /// <summary>
    /// A null action leaves the tap without effect under OVERRIDE, but changes nothing when it is
    /// added.
    /// </summary>
    public void SetBannerClickAction(Action? action, SongBannerSetUpType type) =>
        _songBannerClick = type == SongBannerSetUpType.OVERRIDE ? action : _songBannerClick + action;

    public void SetClickEventPram(Dictionary<string, object> parameters) => _clickEventParam = parameters;

    public void OnSongBannerClick()
    {
        _songBannerClick?.Invoke();
        if (_clickEventParam.Count > 0)
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("banner_click", new Dictionary<string, object>(_clickEventParam));
    }

    private void SwitchTab()
    {
        ScenePopupTracking.StoreCurrentScene(_botNavigation.ToString());
        var target = ConfigManager.Instance.configsFrb.banner_home.tabId;
        // The names must match in case too. Without a match Find returns the enum's zero value,
        // and NONE is then handled as a tab that is no scene type.
        var tab = Array.Find(Enum.GetValues<MergeSceneType>(), type => type.ToString() == target);
        if (tab == MergeSceneType.NONE)
        {
            MessageBus.Annouce(new Message(MessageBusType.MoveToTab, target));
            return;
        }

        _botNavigation = tab;
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, tab));
    }
}
