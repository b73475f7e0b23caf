/*
 * Serves two tasks, told apart by the "playlistId" option: empty creates a playlist, otherwise
 * that playlist is renamed. `ButtonDone_OnClick` checks the name for bad words and passes it to
 * `Add` or `Rename`, where the manager applies its own rules. Success sets the result flags and
 * leaves through `Back`; a failure goes to `Refuse`, which keeps the page open. The caller learns
 * the outcome from `_hasUpdate` when the page closes.
 */
using Starlume.Engine;
using static Starlume.PlaylistEventTracking;

namespace Starlume;

/// <summary>The page that names a new playlist and picks its icon, or renames a playlist.</summary>
public sealed class CreatePlaylistViewController : PlaylistPage
{
    public UiInput playlistName = null!;
    public UiToggle iconTemplate = null!;
    public Node iconParent = null!;

    /// <summary>Creating, renaming.</summary>
    public UiStates state = null!;

    /// <summary>
    /// A row position in the icon table; 0 matches the toggle that `BuildIcons` switches on at the
    /// start.
    /// </summary>
    private int _iconIndex;
    private bool _isCreated;
    private bool? _hasUpdate = false;
    /// <summary>
    /// Kept from the start for the event that reports a refused new name.
    /// </summary>
    private string _oldName = "";

    private bool IsRenaming => !string.IsNullOrWhiteSpace(TextOption("playlistId"));
    private bool ShowsTooltip => FlagOption("showTooltip");
    private string SongName => TextOption("songName");

    public static void Create(string? playlistId, string? songId, string? songName, Action<bool?>? onClosed) =>
        Create(playlistId, false, songId, songName, onClosed);

    /// <param name="playlistId">The playlist to rename; empty to create one.</param>
    /// <param name="songId">The song that the caller will add; without one the new playlist's page opens.</param>
    /// <param name="onClosed">Gets true if a playlist was created or renamed.</param>
    public static void Create(string? playlistId, bool showTooltip, string? songId, string? songName, Action<bool?>? onClosed)
    {
        var view = Open<CreatePlaylistViewController>(new()
        {
            ["songId"] = songId ?? "",
            ["songName"] = songName ?? "",
            ["playlistId"] = playlistId ?? "",
            ["showTooltip"] = showTooltip,
        });
        // The lambda reads `_hasUpdate` at closing time, so success must set it before `Back`
        // closes the page.
        view?.OnClosed += () => onClosed?.Invoke(view._hasUpdate);
    }

    public override void OnInitialized()
    {
        state.Set(IsRenaming ? 1 : 0, animated: false);
        _oldName = Store.GetPlaylistById(TextOption("playlistId"))?.Name ?? "";
        // With four playlists the suggestion ends in "#4"; the editors' playlists are not counted.
        playlistName.Text = IsRenaming ? _oldName : $"{Localization.GetOr("My Playlists", "My Playlists")} #{Store.Count}";
        if (!IsRenaming) BuildIcons();
    }

    public override void OnAnimationEnded(bool isMoveIn)
    {
        if (!isMoveIn) return;
        playlistName.Focus();
        // All of it, so that typing leaves no last letter of the old name behind.
        playlistName.Selection = (0, playlistName.Text.Length);
        if (!ShowsTooltip) return;
        Toast("trynow.playlist.nameplaylist");
        AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.name_playlist);
    }

    /// <summary>
    /// Cancelling and success both end here. `_isCreated` must be set beforehand, or a finished
    /// tour step would be logged as an exit.
    /// </summary>
    public override void Back()
    {
        playlistName.Unfocus();
        Close();
        var onboarding = OnboardingManager.Instance;
        if (onboarding.IsTryNowPlaylist && !_isCreated) AnalyticsHelper.LogTutorialExitClick(FeatureScreen.name_playlist);
        onboarding.IsTryNowPlaylist = false;
    }

    [Bindable]
    public void ButtonDone_OnClick()
    {
        if (!IsOnTop) return;
        // Spaces at the ends don't count towards the length limit, and a name of spaces alone
        // becomes empty, which the manager refuses.
        var name = playlistName.Text.Trim();
        if (BadWordFilterService.IsContainsBadWords(name)) Refuse(name, Localization.Get("1237"));
        else if (IsRenaming) Rename(name);
        else Add(name);
    }

    private void BuildIcons()
    {
        if (ConfigManager.Instance.configPlaylistIcons is not { } table) return;
        foreach (var (index, row) in table.records.Index())
        {
            var choice = iconTemplate.Node.Copy(iconParent);
            choice.Active = true;
            choice.Children[0].Need<PictureView>().Show(PlaylistCover.AddressOf(row.iconUrl));
            var toggle = choice.Need<UiToggle>();
            toggle.SetWithoutNotify(index == 0);
            // A toggle that goes off leaves the index alone, so the order of the two changes
            // doesn't matter: going from 0 to 2, the "on" of 2 stores 2 and the "off" of 0 keeps
            // it.
            toggle.Changed.Add(isOn => _iconIndex = isOn ? index : _iconIndex);
        }
    }

    private void Rename(string name)
    {
        if (!Store.RenamePlaylist(TextOption("playlistId"), name, out var error))
        {
            Refuse(name, error);
            return;
        }

        _hasUpdate = true;
        Back();
    }

    private void Add(string name)
    {
        if (!Store.AddPlaylist(name, [], _iconIndex, false, "", out var error, out var id))
        {
            Refuse(name, error);
            return;
        }

        _isCreated = true;
        _hasUpdate = true;
        Toast("playlist.create.success", name);
        if (ShowsTooltip) AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.name_playlist);
        LogCreatePlaylistSuccess(SongName, name, _iconIndex, GlobalService.Instance.createPlaylistLocation);
        LogAddPopupShown();
        // Must be read before `Back`, which clears the flag.
        var isTour = OnboardingManager.Instance.IsTryNowPlaylist;
        Back();
        // With a song id the caller takes over and adds the song, so the new playlist's page stays
        // closed.
        if (TextOption("songId").Length == 0) PlaylistViewController.Create(id, PlaylistViewController.FromCreate, isTour, null);
    }

    private void Refuse(string name, string reason)
    {
        playlistName.Unfocus();
        SceneManager.Instance.ShowMessage(reason);
        // These reasons don't concern the name, so no invalid name is logged. The manager has
        // already logged the limit itself, and an empty reason means that the new id was already
        // taken.
        if (reason is PlaylistManager.ErrorLimit or PlaylistManager.ErrorUnknown or "") return;
        if (IsRenaming) LogRenamePlaylistInvalid(_oldName, name);
        else LogCreatePlaylistInvalid(SongName, name, _iconIndex);
    }
}
