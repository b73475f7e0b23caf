using Starlume.Engine;

namespace Starlume;

public static partial class Tournament
{
    private const int NoRank = -1;

    /// <summary>The service did not answer when it was last asked for the places.</summary>
    public static bool IsSilent { get; private set; }

    private static APIRankingController Client => APIRankingController.Instance;
    private static RewardClaims Claims => Profile.SyncLocalData.GetRewardClaims();

    /// <summary>Nobody else sees a name that is not sent, and the service ranks only players with a name.</summary>
    private static string? PublicName => SocialSdk.HasOthers ? Profile.tournamentUsername : null;

    /// <summary>
    /// Finds out how the player's tournament stands, takes the reward of one that has ended, and enters the next. Does nothing once it
    /// has succeeded, until that tournament ends or another profile is taken over. Tournaments begin on the player's second day.
    /// </summary>
    /// <param name="showsWait">The player waits for it, as after a sign-in.</param>
    public static void Check(bool showsWait)
    {
        // The game may stay open from one tournament to the next.
        var isDue = TournamentPopup.needCheckTournament || (IsKnown && !IsRunning);
        if (!IsOn || !isDue || Clock.Today <= Profile.UserFirstPlayDate) return;
        TournamentPopup.needCheckTournament = false;
        TakeOwedReward();
        SetWaiting(showsWait, true);
        // A game whose clock was ahead may have entered one that has not begun.
        Client.CheckTournament(PublicName, Now < Start ? null : Profile.tournament_id, Keep(tournament =>
        {
            if (tournament is not { status: >= TournamentResponseData.Finished, tournament_id: { } id }) SetWaiting(showsWait, false);
            else if (tournament.is_claimed) GoOn();
            else TakeReward(id, GoOn);
        }), _ =>
        {
            TournamentPopup.needCheckTournament = true;
            SetWaiting(showsWait, false);
        });

        void GoOn()
        {
            SetWaiting(showsWait, false);
            EnterNext(showsWait: showsWait);
        }
    }

    /// <summary>Enters the next tournament, if one is known. The callback runs only on success.</summary>
    public static void EnterNext(Action? onDone = null, bool showsWait = true)
    {
        if (Prefs.GetString(APIRankingController.NEXT_TOUR_ID) is not { Length: > 0 } next) return;
        SetWaiting(showsWait, true);
        Client.CheckTournament(PublicName, next, Keep(_ =>
        {
            SetWaiting(showsWait, false);
            onDone?.Invoke();
        }), _ => SetWaiting(showsWait, false));
    }

    /// <summary>Takes part under a name.</summary>
    public static void Join(string name, Action onDone, Action onFailed) => Client.UpdateName(name, _ =>
    {
        MarkAnswered();
        Profile.tournamentUsername = name;
        PlayerDataService.Instance.ForceSave(true);
        onDone();
    }, _ => onFailed());

    /// <summary>Asks for the places. The callback receives false when there is no news.</summary>
    public static void Refresh(Action<bool> onDone)
    {
        TournamentPopup.callUpdateScore = false;
        Client.CheckCurRank(Profile.tournament_id, Keep(tournament =>
        {
            if (tournament != null) IsSilent = false;
            // A final rank that was not told yet stands there until it is.
            if (Place > 0 && Session.tournamentReward.Count == 0) Session.tournamentRank = Place;
            onDone(tournament != null);
        }), _ =>
        {
            IsSilent = true;
            onDone(false);
        });
    }

    /// <summary>Keeps how the player's tournament stands, and moves the profile to it.</summary>
    public static void Arrived(TournamentResponseData tournament)
    {
        if (!string.IsNullOrEmpty(tournament.tournament_id)) Enter(tournament.tournament_id);
        // The service does not know yet that this device has saved the reward.
        tournament.is_claimed |= tournament.tournament_id != null && Claims.claimedTournament == tournament.tournament_id;
        Store(APIRankingController.TOUR_START_TIME, tournament.start_time);
        Store(APIRankingController.TOUR_END_TIME, tournament.end_time);
        Store(APIRankingController.TOUR_NAME, tournament.season_name);
        Prefs.SetString(APIRankingController.NEXT_TOUR_ID,
            tournament.next_tournament_id is { } next and not APIRankingController.REG_USER ? next : "");
        Prefs.SetString(APIRankingController.NEXT_TOUR_DATE, tournament.next_tournament_date ?? "");
        if (Prefs.GetString(APIRankingController.CHECK_TOUR_POPUP) != (Profile.tournament_id ?? ""))
            TournamentPopup.showTourPopup = tournament.status == TournamentResponseData.Running;
        TournamentPopup.tournamentStatus = tournament.status;
        Prefs.Save();

        static void Store(string key, string? value)
        {
            if (!string.IsNullOrEmpty(value)) Prefs.SetString(key, value);
        }
    }

    /// <summary>Takes over the lists of rewards, without those of features that are switched off.</summary>
    public static void Arrived(TournamentReward[] ranks, TournamentPersonalReward[] milestones)
    {
        foreach (var rank in ranks) rank.reward = [.. rank.reward.Where(reward => reward.IsAvailable)];
        // The profile counts the claimed milestones, so one that has nothing left for this player needs another reward.
        var instead = QuestReward.Of(QuestRewardType.SHIELD, 2);
        foreach (var milestone in milestones)
            milestone.reward = [.. milestone.reward.Where(reward => reward.IsAvailable).DefaultIfEmpty(instead)];
        (TournamentPopup.rewards, TournamentPopup.personalRewards) = (ranks, milestones);
        AnnounceNews();
    }

    /// <summary>
    /// Takes the reward for the final place in a tournament that is over. The service repeats a claim whose answer may have been lost, and
    /// two claims may be under way, so the profile notes each together with its reward.
    /// </summary>
    /// <param name="onDone">Runs whatever the answer; a reward that did not come stays owed.</param>
    public static void TakeReward(string id, Action? onDone = null)
    {
        // What a shared server owes waits until the player is there again.
        if (!SocialSdk.HasOthers) onDone?.Invoke();
        else Client.ClaimReward(id, json =>
        {
            if (JsonMapper.General.TryRead<Claim>(json, out var claim, out _) && Note(id)) Grant(claim, id);
            onDone?.Invoke();
        }, _ => onDone?.Invoke());
    }

    /// <summary>A game that stayed open, or was away from its server, went on to the next tournament without the reward.</summary>
    private static void TakeOwedReward()
    {
        if (Claims.owedTournament is { Length: > 0 } owed) TakeReward(owed);
    }

    /// <summary>Returns false if the reward was taken before.</summary>
    private static bool Note(string id)
    {
        var claims = Claims;
        var isDue = claims.claimedTournament != id && (id == Profile.tournament_id || id == claims.owedTournament);
        if (id == claims.owedTournament) claims.owedTournament = null;
        if (isDue && id == Profile.tournament_id) claims.claimedTournament = id;
        return isDue;
    }

    private static void Grant(Claim claim, string id)
    {
        var rewards = claim.rank == NoRank ? [] : claim.reward.FindAll(reward => reward.IsAvailable);
        Give(rewards);
        if (rewards.Count == 0) return;
        (Session.tournamentReward, Session.tournamentRank) = (rewards, claim.rank);
        // The places are those of the tournament that the profile is in.
        var (score, crowns) = id == Profile.tournament_id
            ? (Array.Find(TournamentPopup.ranks ?? [], IsOwn)?.score ?? 0, Profile.crownsTournament)
            : (0, Profile.crownsOldTournament);
        AnalyticsHelper.LogTourReward(
            score, claim.rank, string.Join(", ", rewards.Select(static reward => $"{reward.type} {reward.quantity}")), id, crowns);
        AnnounceNews();
    }

    /// <summary>What the tournament before has won stays claimable.</summary>
    private static void Enter(string id)
    {
        var profile = Profile;
        if (profile.tournament_id == id) return;
        if (profile.tournament_id is { Length: > 0 } last)
        {
            // Only now and then is a tournament left before its predecessor's milestones were told at home.
            TakeLeftMilestones();
            var claims = Claims;
            if (claims.claimedTournament != last && (SocialSdk.HasOthers || claims.owedTournament == null)) claims.owedTournament = last;
            Prefs.SetString(APIRankingController.OLD_TOUR_ID, last);
            Prefs.SetString(APIRankingController.OLD_TOUR_NAME, Prefs.GetString(APIRankingController.TOUR_NAME));
            (profile.crownsOldTournament, profile.crownsTournament) = (profile.crownsTournament, 0);
            (profile.oldClaimedPersonalReward, profile.claimedPersonalReward) = (profile.claimedPersonalReward, 0);
        }

        profile.tournament_id = id;
        PlayerDataService.Instance.ForceSave(true);
        TakeOwedReward();
    }

    /// <summary>
    /// Keeps the answer to a question that is asked now. The callback receives null without news, as when the player has entered another
    /// tournament meanwhile: a late answer would take the profile back, and the crowns with it.
    /// </summary>
    private static Action<string> Keep(Action<TournamentResponseData?> onDone)
    {
        var asked = Profile.tournament_id;
        return json =>
        {
            var tournament = json.Length > 0 && asked == Profile.tournament_id ? TournamentResponseData.CreateFronJson(json) : null;
            if (tournament != null)
            {
                TournamentPopup.ranks = SocialSdk.HasOthers ? tournament.players : [];
                Arrived(tournament);
                AnnounceNews();
            }

            onDone(tournament);
        };
    }

    private static void SetWaiting(bool showsWait, bool isWaiting)
    {
        if (showsWait) SceneManager.Instance.SetLoadingVisible(isWaiting);
    }

    private static void AnnounceNews() => MessageBus.Annouce(new Message(MessageBusType.UpdateHomeTournament));

    private sealed class Claim
    {
        public int rank = NoRank;
        public List<QuestReward> reward = [];
    }
}
