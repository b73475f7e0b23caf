using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

// The panel that asks the player to join a tournament.
public sealed partial class MergeSceneUI_3
{
    private const float JoinTimeout = 5; // seconds

    /// <summary>State 0 asks for a name; state 1 is for a player who is signed in.</summary>
    public UiStates joinTourPopup = null!;
    public UiInput tourUserName = null!;

    private static bool HasAccountName => !string.IsNullOrEmpty(Profile.facebook_name);

    public void CheckTournamentPopup()
    {
        // The reward of the last tournament is told first, and its popup asks again as it closes.
        if (SocialSdk.HasOthers && !Overlays.Any && !Tournament.HasNews && Tournament.IsQuestionDue) AskToJoinTournament();
    }

    public void AskToJoinTournament()
    {
        AnalyticsHelper.LogTourPopupShown();
        joinTourPopup.Node.Active = true;
        joinTourPopup.Set(HasAccountName ? 1 : 0);
        if (HasAccountName) return;
        if (Profile.tournamentUsername is { Length: > 0 } name) tourUserName.Text = name;
        tourUserName.Focus();
    }

    [Bindable]
    public void ButtonConfirmTournament()
    {
        var name = HasAccountName ? Profile.facebook_name : tourUserName.Text;
        if (!HasAccountName && ProblemOf(name) is { } problem)
        {
            SceneManager.Instance.OpenPopup(Scenes.MessagePopup,
                new MessagePopupData { type = MessagePopupType.Ok, content = Localization.Get(problem) });
            return;
        }

        SceneManager.Instance.SetLoadingVisible();
        var timeout = Tween.Call(null, JoinTimeout, TellFailure).RealTime();
        Tournament.Join(name, () =>
        {
            timeout.Kill();
            SceneManager.Instance.SetLoadingVisible(false);
            if (!IsWorking) return;
            joinTourPopup.Node.Active = false;
            SceneManager.Instance.OpenPopup(Scenes.TournamentPopup);
        }, () => timeout.Kill(complete: true));
        AnalyticsHelper.LogTourPopupConfirm();
    }

    /// <summary>
    /// The panel can be left, so that a silent service never locks the home. It does not come back unasked in this tournament.
    /// </summary>
    [Bindable]
    public void CloseTournamentPanel()
    {
        joinTourPopup.Node.Active = false;
        Tournament.MarkAnswered();
    }

    /// <summary>Returns the key of the text that says why a name is refused.</summary>
    private static string? ProblemOf(string name) =>
        name.Length is < 4 or > 15 ? "home.name_length"
        : !name.All(char.IsAsciiLetterOrDigit) ? "home.name_characters"
        : BadWordFilterService.IsContainsBadWords(name) ? "1238"
        : null;

    private static void TellFailure()
    {
        SceneManager.Instance.SetLoadingVisible(false);
        ToastMessage.Instance.ShowText(Localization.Get("312"));
    }

    private void ListenForTournament()
    {
        this.Listen(MessageBusType.LogedintoServer, () =>
        {
            if (TournamentPopup.showTourPopup && HasAccountName) joinTourPopup.Set(1);
        });
        // The first news of a tournament brings its card into the list.
        this.Listen(MessageBusType.UpdateHomeTournament, static () =>
        {
            if (HomeTournamentItem.IsDue && !SceneTree.Find<HomeTournamentItem>().Alive())
                MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        });
        this.Listen(MessageBusType.CloseRewardTournament, () =>
        {
            CheckTournamentPopup();
            Tween.Call(this, 0.2f, APIRankingController.Instance.CheckOldPersonalReward);
        });
    }
}
