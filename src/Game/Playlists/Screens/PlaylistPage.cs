using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Base of the playlist pages, which lie on one view stack above the home or the result screen.</summary>
public abstract class PlaylistPage : BaseViewController
{
    protected static PlaylistManager Store => PlaylistManager.Instance;
    protected static bool IsVip => PlayerDataService.Instance.GetVipPass();

    protected static bool IsInKidMode => ABTestManager.Instance.IsInKidMode;

    protected internal override string TrackedName => Node.Name + "(Clone)";

    /// <summary>Tells that a playlist or its songs could not be fetched.</summary>
    public static void ShowFetchError(Action? onClose = null) => SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
    {
        type = MessagePopupType.Ok,
        title = Localization.GetOr("1416", "Something wrong."),
        content = Localization.GetOr("1417",
            "There was an error while getting playlist from the server. Please kindly check your internet or try again later."),
        OnClose = onClose,
    });

    /// <summary>The stack is built when the first page opens, since many runs never open one.</summary>
    protected static T? Open<T>(Dictionary<string, object> options, Action? onClosed = null) where T : PlaylistPage =>
        (StackViewController.Instance.IfAlive() ?? Template.Find("Playlists/Stack").Build<StackViewController>()).Create<T>(options,
            onClosed);

    protected static void OfferVip(Action? onClose = null) => VipSubcriptionCtrl.OpenVipSubPopup("playlist", "", "playlist", onClose);

    protected static void Toast(string key, params object?[] values) => ToastMessage.Instance.ShowText(Localization.Get(key, values), 0.5f);

    protected static string SongCount(int count) => $"{count}/{Store.LimitSongsPerPlaylist}";

    protected static void Ask(string content, Action onYes, Action? onNo = null, string titleKey = "325") =>
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            type = MessagePopupType.YesNo,
            title = Localization.Get(titleKey),
            content = content,
            OnYes = onYes,
            OnNo = onNo,
        });

    protected static void TellFullOrPresent() =>
        SceneManager.Instance.ShowMessage(Localization.Get("playlist.addFullOrExisted.content", Store.LimitSongsPerPlaylist),
            "playlist.addFullOrExisted.title");

    protected static void AskToDiscard(Action leave) => Ask(
        Localization.Get("playlist.back.content"),
        () =>
        {
            PlaylistEventTracking.LogAddSongPlaylistExist(PlaylistEventTracking.PopupChoice.yes);
            leave();
        },
        () => PlaylistEventTracking.LogAddSongPlaylistExist(PlaylistEventTracking.PopupChoice.no),
        "playlist.back.title");

    /// <summary>The back key ends the hint that lies over a page before it closes the page.</summary>
    protected static bool EndHint(params ReadOnlySpan<PlaylistHint> hints)
    {
        foreach (var hint in hints)
        {
            if (!hint.IsShown) continue;
            hint.End();
            return true;
        }

        return false;
    }

    protected static void AnnounceClose() => MessageBus.Annouce(new Message(MessageBusType.ClosePlaylist));

    /// <summary>The songs that this device knows. Kid mode hides those that are not in its own table.</summary>
    protected static List<ConfigSongDataItem> LocalSongs(IEnumerable<string> ids) =>
        [.. ids.Select(id => QVNHelper.Instance.GetSongDataFromCache(0, id)).OfType<ConfigSongDataItem>()];

    /// <summary>The service answers in an order of its own.</summary>
    protected static List<ConfigSongDataItem> InOrderOf(List<string> ids, List<ConfigSongDataItem> songs) =>
        [.. songs.OrderBy(song => ids.IndexOf(song.qvnID))];

    protected string TextOption(string key) => Options.GetValueOrDefault(key) as string ?? "";

    protected bool FlagOption(string key) => Options.GetValueOrDefault(key) is true;

    /// <summary>Closes the page without what an override of Back does first.</summary>
    protected void Close() => base.Back();
}
