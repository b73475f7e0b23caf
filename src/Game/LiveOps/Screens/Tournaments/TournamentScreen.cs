/*
 * Draws the tournament from the ranks and rewards kept in TournamentPopup and the state read
 * through Tournament. OnSet shows what is already held, then asks for the reward tiers if they are
 * missing and for fresh standings, and each answer runs Show again. Show is the one place that
 * redraws everything, so it can be called at any time after the list was set up. CountDown redraws
 * only the time texts, once a second.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The view "TournamentPopup": the places of the tournament, the time left and the player's next milestone.</summary>
public sealed class TournamentScreen : StateView
{
    /// <summary>
    /// The distance kept below the list: this one without a milestone, RoomForMilestone with one.
    /// </summary>
    private const float Margin = 16;
    private const float RoomForMilestone = 172;

    private readonly ReusableWait _second = new();

    public UiText title = null!;
    public UiText time = null!;
    public RankBadge place = null!;
    public UiText placeText = null!;

    /// <summary>The next milestone; hidden once all were reached.</summary>
    public Node milestone = null!;
    public UiImage fill = null!;
    public UiText crowns = null!;
    public Node rewards = null!;
    public Node claim = null!;

    /// <summary>Holds the list, which takes the room of a hidden milestone.</summary>
    public Node places = null!;
    public UiList list = null!;

    /// <summary>For a player who is not in the tournament.</summary>
    public Node join = null!;
    public Node loading = null!;
    public Node empty = null!;
    public UiText emptyText = null!;

    /// <summary>Leads to what the places win.</summary>
    public Node info = null!;

    private static TournamentPlayerRank[] Ranks => TournamentPopup.ranks ?? [];

    public override void OnSet(object? data)
    {
        // Binds the row builder with no rows yet; Show sets the real count, so this has to come
        // first.
        list.Show(0, NewRow);
        info.Active = SocialSdk.HasOthers;
        StartRoutine(CountDown());
        Show();
        if (TournamentPopup.rewards == null)
        {
            APIRankingController.Instance.GetRewardConfig(WhileEnabled<string>(json =>
            {
                APIRankingController.FilterRewardTournament(TournamentResponseData.CreateFronJson(json));
                Show();
            }));
        }

        // The loading mark is needed only when there are no earlier ranks to look at meanwhile.
        // The Show above may have turned on the empty text, so that is hidden until the answer is
        // in.
        loading.Active = Ranks.Length == 0;
        empty.Active = false;
        Tournament.Refresh(WhileEnabled<bool>(_ =>
        {
            // Cleared whether or not there was news, and before Show, which keeps the empty text
            // hidden while loading is active.
            loading.Active = false;
            Show();
        }));
    }

    [Bindable]
    public void OnInfo() => SceneManager.Instance.OpenPopup(Scenes.TournamentInfoPopup);

    /// <summary>The home has the panel for it.</summary>
    [Bindable]
    public void OnJoin()
    {
        Close();
        SceneTree.Find<MergeSceneUI_3>()?.AskToJoinTournament();
    }

    [Bindable]
    public void OnClaim()
    {
        // An empty or missing result means nothing was claimed, so no popup opens.
        if (Tournament.ClaimMilestone() is not { Length: > 0 } won) return;
        Show();
        Tournament.ShowReward(type: 0, won, showAnim: true, rank: 0);
    }

    private static Node NewRow(UiList rows, int index)
    {
        var row = rows.NewRow("player");
        // A place beyond the last tier gets null, which hides the gift in its row. With 3 tiers,
        // index 3 (place 4) has none.
        row.Need<TournamentRankItemView>().SetRankData(Ranks[index], TournamentPopup.rewards?.ElementAtOrDefault(index), index);
        return row;
    }

    private void Show()
    {
        title.Text = Tournament.Name;
        var own = Tournament.Place;
        place.Node.Active = own > 0;
        var (isAlone, isSilent) = (!SocialSdk.HasOthers, Tournament.IsSilent);
        // Joining is offered only to a player without a place, before the end, with others to play
        // against, and only while the home scene that OnJoin needs is there.
        join.Active = own == 0 && !isAlone && !isSilent && Tournament.Now < Tournament.End && SceneTree.Find<MergeSceneUI_3>().Alive();
        place.Show(own);
        ShowTime();
        emptyText.SetKey(isAlone ? "tournament.friends" : isSilent ? "312" : "tournament.empty");
        list.SetCount(Ranks.Length);
        empty.Active = Ranks.Length == 0 && !loading.Active;
        ShowMilestone();
    }

    private void ShowMilestone()
    {
        milestone.Active = Tournament.Milestone != null;
        places.MakeRect().SetBottom(milestone.Active ? RoomForMilestone : Margin);
        // Without a next milestone the card is already hidden, and its texts are left as they
        // were.
        if (Tournament.Milestone is not { } next) return;
        var won = PlayerDataService.Instance.GetPlayerData().crownsTournament;
        // The text is capped at the goal: 130 crowns for a goal of 100 read "100 / 100". The fill
        // below gets the uncapped ratio, 1.3, and its divisor is at least 1 so that a goal of 0
        // cannot divide by zero.
        crowns.Text = $"{Math.Min(won, next.totalStar)} / {next.totalStar}";
        fill.FillAmount = (float)won / Math.Max(1, next.totalStar);
        claim.Active = Tournament.CanClaim;
        QuestRewardView.Fill(rewards, next.reward);
    }

    private IEnumerator CountDown()
    {
        // Has no end of its own; it runs for as long as the routine does.
        while (true)
        {
            ShowTime();
            yield return _second.Seconds(1);
        }
    }

    private void ShowTime()
    {
        var (now, session) = (Tournament.Now, GlobalService.Instance);
        var isOver = now >= Tournament.End;
        time.Text = isOver ? "" : session.GetTimeText(Tournament.End - now);
        // The break is tested first, because its text also names the time to the next start, which
        // the plain "ended" text would leave out.
        if (Tournament.IsBreak)
        {
            var left = session.GetTimeText(Tournament.Next - now);
            placeText.Text = $"{Localization.Get("tournament.ended")}\n{Localization.Get("tournament.next")} {left}";
        }
        else if (isOver) placeText.Key = "tournament.ended";
        else if (!SocialSdk.HasOthers) placeText.Key = "tournament.solo";
        else placeText.Key = Tournament.Place > 0 || Tournament.IsSilent ? "tournament.text" : "tournament.alone";
    }
}
