/*
 * Shows who ranks where in one song. OnSet stores the song, which the other methods rely on, and
 * forces the friends' tab; from then on ChangeTab decides what is drawn. Friends come directly
 * from the service's data, while the worldwide ranking is requested by RequestGlobal and kept in
 * sGlobal until the popup is disabled. Both tabs end in ShowRows, which also sets scrolling and
 * the share button.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The older popup with a song's ranking among friends and worldwide. Its data is the song.</summary>
public sealed class LevelRanking2 : OlderBoard
{
    private const int NoTab = -1;
    private const int RowsWithoutScrolling = 4;

    public UiText lbNameSong = null!;

    public ConfigSongDataItem currSongModel { get; private set; } = null!;
    public int tab { get; private set; } = NoTab;
    public StateRequestServer currState { get; private set; }
    public List<InfoPlayerInSong> listPlayerRankingModel { get; private set; } = [];
    public SongRankingGlobal? sGlobal { get; private set; }

    private string SongId => currSongModel.GetCorrectSongId();

    public override void OnSet(object? data)
    {
        // Any other data leaves the popup as it was, with the previous song.
        if (data is not ConfigSongDataItem song) return;
        currSongModel = song;
        lbNameSong.Text = song.songName;
        btnShare.Active = false;
        login.Active = false;
        // Forced, so the list is redrawn whatever tab is recorded. When signed out this only marks
        // the tab, and ShowLogin follows.
        ChangeTab(Friends, force: true);
        if (!IsSignedIn) ShowLogin();
    }

    public override void OnDisable()
    {
        tab = NoTab;
        // The answer belongs to one song; kept longer, it would appear under the next song's name,
        // because ChangeTab requests only when this is null.
        sGlobal = null;
    }

    [Bindable]
    public void TabFriend() => ChangeTab(Friends, force: false);

    [Bindable]
    public void TabGlobal() => ChangeTab(Global, force: false);

    [Bindable]
    public void ShareScreenshot()
    {
        if (tab == Global) BoardShare.SongGlobal(currSongModel, sGlobal);
        else BoardShare.SongFriends(currSongModel, listPlayerRankingModel, isMultiplied: false);
    }

    [Bindable]
    public void GoLeaderBoard() => LeaveFor(MergeSceneType.LEADERBOARD, MergeSceneType.LEADERBOARD);

    [Bindable]
    public void CloseScene() => LeaveFor(MergeSceneType.SONGLIST, MergeSceneType.HOME);

    protected override void OnFriendsLoaded()
    {
        login.Active = false;
        // Keeps the tab that was marked during the sign-in. It equals the current one, so without
        // force ChangeTab would return before loading anything.
        ChangeTab(tabs.Index, force: true);
    }

    /// <summary>Returns to the older menu, or stays on the home when the popup was opened over that.</summary>
    private void LeaveFor(MergeSceneType olderTab, MergeSceneType homeTab)
    {
        OnClose();
        if (SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3)
            MessageBus.Annouce(new Message(MessageBusType.SetSceneType, homeTab));
        else SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, olderTab);
    }

    private void ChangeTab(int newTab, bool force)
    {
        // A tap on the open tab does nothing, which also spares a repeated request.
        if (newTab == tab && !force) return;
        tab = newTab;
        tabs.Set(tab);
        if (!IsSignedIn) return;
        if (tab == Friends)
        {
            ShowStatus(isLoading: false);
            // Before the service is initialised the list is empty instead of being read from it.
            listPlayerRankingModel = Service.IsInit() ? [.. Service.infoAllSong.GetListPlayerBySongId(SongId)] : [];
            ShowRows(listPlayerRankingModel.Count, (row, index) => row.InitUI(listPlayerRankingModel[index], index + 1));
            return;
        }

        // A good answer is reused for as long as the popup stays open. After a failed one sGlobal
        // is still null, so coming back to this tab asks again.
        if (sGlobal != null) ShowGlobal();
        else RequestGlobal();
        AnalyticsHelper.LogNormalAnalytic("LeadboardSong_click");
    }

    private void RequestGlobal()
    {
        ClearList();
        currState = StateRequestServer.PROGRESS;
        ShowStatus(isLoading: true);
        var parameters = new Dictionary<string, object?>
        {
            ["song_id"] = currSongModel.id,
            ["level"] = Profile.Level,
            ["user_id"] = Profile.facebook_id,
            ["user_name"] = Profile.facebook_name,
            ["score"] = BoardTotals.BestOf(Profile, SongId),
        };
        CloudFunctionCache.Call("GetEachSongTop100|" + SongId, parameters, false, WhileEnabled<SongRankingGlobal?>(answer =>
        {
            // No answer, an answer without data and an empty list all end as null, and so as
            // ERROR.
            sGlobal = answer is { data.Count: > 0 } ? answer : null;
            currState = sGlobal == null ? StateRequestServer.ERROR : StateRequestServer.DONE;
            if (sGlobal == null) LogV2.LogWarning(answer == null ? "GetGlobalLevelRanking  error" : "data null  error");
            // The answer may arrive while the friends' tab is open; it is then only stored, and
            // ChangeTab draws it later.
            if (tab == Global) ShowGlobal();
        }));
    }

    private void ShowGlobal()
    {
        // After an error sGlobal is null, so text 312 appears and the next line adds no rows.
        ShowStatus(isLoading: false, currState == StateRequestServer.ERROR ? "312" : null);
        if (sGlobal?.data is { } records) ShowRows(records.Count, (row, index) => row.InitUIGlobal(records[index]));
    }

    private void ShowRows(int count, Action<LevelRankingItemView, int> fill)
    {
        list.Show(count, (owner, index) =>
        {
            var row = owner.NewRow("Row");
            fill(row.Need<LevelRankingItemView>(), index);
            return row;
        });
        // Four rows stay fixed; from the fifth on the list scrolls.
        list.Scroll.Enabled = count > RowsWithoutScrolling;
        // Sharing is offered only if the profile has data for this song, whichever tab is shown.
        btnShare.Active = Profile.GetPlayerSongData(SongId, out _);
    }
}

/// <summary>A row of <see cref="LevelRanking2"/>: a song row that knows no multipliers.</summary>
public sealed class LevelRankingItemView : LevelRankingSongItemView_UI
{
    protected override bool IsMultiplied => false;
}
