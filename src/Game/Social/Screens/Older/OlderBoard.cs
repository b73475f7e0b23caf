/*
 * Holds what two ranking popups share: their node references, sign-in helpers and message
 * subscriptions. While enabled, it routes a finished or failed friends sync and the service's
 * refresh signal to the subclass's OnFriendsLoaded, and a failed login to ShowLogin. LoginFacebook
 * swaps the login prompt for the waiting state before it starts the login. The rows class at the
 * end offers calls that open each popup by name.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What the two ranking popups of the older menu share (template "Ranking/OlderBoard"): two tabs over one list.</summary>
public abstract class OlderBoard : SSController
{
    protected const int Friends = (int)LDTabType.FRIENDS;
    protected const int Global = (int)LDTabType.GLOBAL;

    public UiStates tabs = null!;
    public UiList list = null!;
    public Node login = null!;
    public Node loading = null!;
    public UiText message = null!;
    public Node btnShare = null!;

    protected static bool IsSignedIn => PlayerDataService.Instance.IsLoginedFacebook();
    protected static LevelRankingService Service => LevelRankingService.Instance;
    protected static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.FinishSyncLevelRanking, OnFriendsLoaded);
        // The worldwide list needs no friends, and nothing else would end the wait.
        this.Listen(MessageBusType.FailSyncLevelRanking, OnFriendsLoaded);
        this.Listen(MessageBusType.FacebookLoginFailed, ShowLogin);
        Listen(Service.Refreshed, OnFriendsLoaded);
    }

    [Bindable]
    public virtual void LoginFacebook()
    {
        login.Active = false;
        ShowStatus(isLoading: true);
        GlobalService.Instance.LoginFacebook();
    }

    protected abstract void OnFriendsLoaded();

    /// <summary>
    /// Ends the wait that LoginFacebook began and brings its prompt back, so the player can try
    /// again.
    /// </summary>
    protected virtual void ShowLogin()
    {
        ClearList();
        ShowStatus(isLoading: false);
        login.Active = true;
        btnShare.Active = false;
    }

    protected void ClearList() => list.Show(0, static (_, _) => null);

    /// <summary>
    /// Without a key the message node is hidden, so a call that passes only isLoading also removes
    /// an earlier message.
    /// </summary>
    protected void ShowStatus(bool isLoading, string? messageKey = null)
    {
        loading.Active = isLoading;
        message.Node.Active = messageKey != null;
        if (messageKey != null) message.SetKey(messageKey);
    }
}

internal sealed class OlderBoardGMRows : IGMRows
{
    /// <summary>
    /// The level ranking needs a song to open with: the one being played, or song 101 when there is
    /// none.
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        new GMCall(GMGroup.Screens, nameof(LeaderBoardAvatar2), () => SceneManager.Instance.OpenPopupByName(nameof(LeaderBoardAvatar2))),
        new GMCall(GMGroup.Screens, nameof(LevelRanking2), () => SceneManager.Instance.OpenPopupByName(nameof(LevelRanking2),
            GlobalService.Instance.CurrentSongPlay ?? ConfigManager.Instance.configSongData?.GetSongDataItemById(101))),
    ];
}
