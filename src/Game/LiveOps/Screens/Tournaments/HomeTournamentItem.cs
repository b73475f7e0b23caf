using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The tournament's card in the song list: counts down to its start or its end, and shows the player's place.</summary>
public sealed class HomeTournamentItem : Component
{
    /// <summary>The service needs a moment to settle the last scores.</summary>
    private const double SecondsAfterEnd = 3;

    private readonly ReusableWait _second = new();

    public UiText textTimeLeft = null!;
    public UiText textTournamentName = null!;
    public RankBadge rankImg = null!;

    /// <summary>Shown with a place.</summary>
    public Node borderImg = null!;

    /// <summary>Shown before the start.</summary>
    public Node startImg = null!;

    private State tournamentState;
    private DateTime startTime;
    private DateTime endTime;
    private DateTime now;
    private Routine? countdownCor;

    private enum State { Before, Running, Ended, Waiting }

    /// <summary>There is something to show: tournaments begin on the player's second day.</summary>
    public static bool IsDue => Tournament.IsOn && Tournament.IsKnown;

    private static GlobalService Session => GlobalService.Instance;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.UpdateHomeTournament, OnUpdateHome);
        this.Listen(MessageBusType.CloseRewardTournament, OnUpdateHome);
        InitData();
    }

    public override void OnDisable() => StopCountDown();

    [Bindable]
    public void OnClick() => SceneManager.Instance.OpenPopup(Scenes.TournamentPopup);

    public void OnUpdateHome() => InitData();

    public void InitData()
    {
        if (!Node.ActiveInHierarchy) return;
        StopCountDown();
        if (Tournament.CanClaim)
        {
            textTournamentName.Key = "tournament.claim";
            // The time goes with its clock.
            textTimeLeft.Node.Parent!.Active = borderImg.Active = startImg.Active = false;
            return;
        }

        textTimeLeft.Node.Parent!.Active = true;
        (startTime, endTime, now) = (Tournament.Start, Tournament.End, Tournament.Now);
        if (now < startTime) ShowNext();
        else if (now >= endTime) ShowEnded();
        else ShowRunning();
        countdownCor = StartRoutine(RunCountDown());
    }

    public void UpdateRankStat()
    {
        borderImg.Active = SocialSdk.HasOthers;
        startImg.Active = false;
        rankImg.Show(Tournament.Place);
    }

    public void StopCountDown()
    {
        StopRoutine(countdownCor);
        countdownCor = null;
    }

    public IEnumerator RunCountDown()
    {
        while (true)
        {
            yield return _second.Seconds(1);
            // The window may have been minimised for hours.
            now = Tournament.Now;
            switch (tournamentState)
            {
                case State.Before:
                    if (now >= startTime) ShowRunning();
                    else ShowTime(startTime - now);
                    break;
                case State.Running when startTime < endTime && now < endTime:
                    ShowTime(endTime - now);
                    break;
                case State.Running:
                    // The start may already be that of the next tournament.
                    if (startTime < endTime) textTimeLeft.Key = "tournament.ended";
                    else textTimeLeft.Text = "00:00";
                    tournamentState = State.Ended;
                    break;
                case State.Ended when startTime >= endTime:
                    tournamentState = State.Waiting;
                    EnterNext();
                    break;
                case State.Ended when (now - endTime).TotalSeconds > SecondsAfterEnd:
                    tournamentState = State.Waiting;
                    Tournament.Refresh(WhileEnabled<bool>(hasNews =>
                    {
                        if (hasNews) InitData();
                    }));
                    break;
            }
        }
    }

    private void ShowNext()
    {
        tournamentState = State.Before;
        textTournamentName.Key = "tournament.next";
        borderImg.Active = false;
        startImg.Active = true;
        ShowTime(startTime - now);
    }

    private void ShowRunning()
    {
        tournamentState = State.Running;
        textTournamentName.Text = Tournament.Name;
        UpdateRankStat();
        ShowTime((startTime < endTime ? endTime : now) - now);
    }

    private void ShowEnded()
    {
        // If the next one is running already, the date is that of the one after it.
        var next = Tournament.HasNext ? now : Tournament.Next;
        if (next > now)
        {
            startTime = next;
            ShowNext();
            // The last tournament's place stays on show until then.
            UpdateRankStat();
            return;
        }

        if (next > default(DateTime))
        {
            startTime = next;
            Tournament.ForgetNextDate();
        }

        tournamentState = State.Ended;
        textTournamentName.Text = Tournament.Name;
        textTimeLeft.Key = "tournament.ended";
        UpdateRankStat();
    }

    /// <summary>The next tournament has begun, or should have.</summary>
    private static void EnterNext()
    {
        if (Tournament.HasNext)
        {
            Tournament.EnterNext(AnnounceClose);
            return;
        }

        SceneManager.Instance.SetLoadingVisible();
        Tournament.Refresh(hasNews =>
        {
            SceneManager.Instance.SetLoadingVisible(false);
            if (hasNews) Tournament.EnterNext(AnnounceClose);
        });
    }

    private static void AnnounceClose() => MessageBus.Annouce(new Message(MessageBusType.CloseRewardTournament));

    private void ShowTime(TimeSpan left) => textTimeLeft.Text = Session.GetTimeText(left);
}
