using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Heads the result's list with the place that the game has brought: in the tournament, among friends, or worldwide.</summary>
public sealed class NextRankResultView : Component
{
    private const double LongestWait = 3;
    private const int GoodPlace = 200;

    /// <summary>Worse places are told as a share of all players.</summary>
    private const int LastNumber = 1000;

    public UiText text = null!;
    public RankBadge rankImg = null!;

    /// <summary>A friend was overtaken.</summary>
    public Node upRankImage = null!;
    public Node giftObj = null!;

    /// <summary>Everything on the card; hidden until there is a rank to tell.</summary>
    public Node content = null!;

    private bool showTournament;

    /// <summary>Null until the rank is decided, then whether there is one to show.</summary>
    public static bool? FinishRankProcess { get; set; }

    /// <summary>Somebody without an account, a tournament or friends has no place.</summary>
    public static bool IsDue => Tournament.CanClaim || (SocialSdk.HasOthers && (FacebookManager.Instance.IsLogin() || HasTournamentNews));

    private static bool HasTournamentNews =>
        TournamentPopup.callUpdateScore && TournamentPopup.tournamentStatus == TournamentResponseData.Running;
    private static ConfigSongDataItem? Song => GlobalService.Instance.CurrentSongPlay;
    private static LevelRankingService Boards => LevelRankingService.Instance;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.CloseRewardTournament, OnRewardClosed);
        // The list may show the card again after it was decided.
        if (FinishRankProcess != null || Song is not { } song) return;
        content.Active = false;
        Boards.FetchGlobalLeaderboard(song.id, song.qvnID,
            BoardTotals.BestOf(PlayerDataService.Instance.GetPlayerData(), song.GetCorrectSongId()));
        StartRoutine(WaitForFetchLeaderboard());
    }

    public void Init()
    {
        if (Tournament.CanClaim)
        {
            text.Key = "tournament.claim";
            giftObj.Active = true;
            rankImg.Node.Active = false;
            showTournament = true;
            content.Active = true;
            return;
        }

        if (!HasTournamentNews)
        {
            ProcessAfterCheckTournament();
            return;
        }

        Tournament.Refresh(WhileEnabled<bool>(hasNews =>
        {
            var place = hasNews ? Tournament.Place : 0;
            if (place == 0)
            {
                ProcessAfterCheckTournament();
                return;
            }

            showTournament = true;
            Decide(place, "tournament.reached", place);
        }));
    }

    public void ProcessAfterCheckTournament()
    {
        var place = SocialSdk.HasOthers && Boards.globalLeaderboardWithMultiplier is { } board
            && Boards.GlobalLeaderboardSong == Song?.GetCorrectSongId() ? board.index_me : 0;
        if (place is > 0 and <= GoodPlace) Decide(place, "tournament.made_top", place);
        else if (OvertakenFriend() is { } friend) DecideFriend(friend);
        else if (place > LastNumber) DecideShare(place);
        else if (place > 0) Decide(place, "tournament.made_top", place);
        if (FinishRankProcess != null) return;
        FinishRankProcess = false;
        MessageBus.Annouce(new Message(MessageBusType.HideTournamentCard));
    }

    [Bindable]
    public void ButtonViewRank()
    {
        if (showTournament)
        {
            SceneManager.Instance.OpenPopup(Scenes.TournamentPopup);
            AnalyticsHelper.LogNormalAnalytic("result_tour_click");
            return;
        }

        MessageBus.Annouce(new Message(MessageBusType.OnHideMergeSceneUI));
        SceneManager.Instance.OpenPopup(Scenes.LeaderboardPopup, Song);
        AnalyticsHelper.LogNormalAnalytic("result_ldbsong_click");
    }

    public IEnumerator WaitForFetchLeaderboard()
    {
        var end = Clock.RealTime + LongestWait;
        yield return Wait.Until(() => !Boards.fetchingGlobalLeaderboard || Clock.RealTime >= end);
        Init();
    }

    /// <summary>The claim was on the card, which now has room for the place.</summary>
    private void OnRewardClosed()
    {
        if (!giftObj.Active || Tournament.CanClaim) return;
        giftObj.Active = showTournament = content.Active = false;
        Init();
    }

    private static InfoPlayerInSong? OvertakenFriend()
    {
        if (Song?.GetCorrectSongId() is not { } song) return null;
        var (best, last) = (BoardTotals.BestOf(PlayerDataService.Instance.GetPlayerData(), song), GlobalService.Instance.lastFriendRank);
        return Boards.infoAllSong.GetListPlayerBySongId(song)
            .Where((friend, index) => friend.RankedScore < best && (last == -1 || index < last)).FirstOrDefault();
    }

    private void DecideFriend(InfoPlayerInSong friend)
    {
        upRankImage.Active = true;
        Decide(0, "tournament.beat", friend.player_name);
    }

    /// <summary>The text says among which share of the players the place is.</summary>
    private void DecideShare(int place)
    {
        var top = GlobalService.Instance.InterpolateRankToString(place).Replace("TOP ", "").TrimEnd('%');
        var share = $"{100 - int.Parse(top, CultureInfo.InvariantCulture)}%";
        Decide(0, "tournament.beat_share", share);
        rankImg.Show(0, share);
    }

    private void Decide(int place, string key, object value)
    {
        FinishRankProcess = true;
        rankImg.Node.Active = !upRankImage.Active;
        rankImg.Show(place);
        text.SetKey(key, value);
        content.Active = true;
    }
}
