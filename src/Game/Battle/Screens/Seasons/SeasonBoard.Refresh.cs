/*
 * Lets a pull on the list fetch the ranking again, at most once a minute. OnEndDrag puts a waiting
 * row at index 0 of dataRanking, and EndRefresh takes it out once an answer, a failure, a timer or
 * the disabling of the board calls for it. loadingOnTop is true between the two and keeps a second
 * pull from adding another row.
 */
using Starlume.Engine;

namespace Starlume;

// Pulling the list down asks for it again.
public sealed partial class SeasonBoard
{
    private const float PullToRefresh = 50;

    /// <summary>The height of the row that shows the waiting.</summary>
    private const float LOADING_TOP = 88;
    private const float SlideSeconds = 0.25f;
    private const float PretendedSeconds = 1.5f;

    /// <summary>Seconds between two requests.</summary>
    private const double TIMER_RELOAD = 60;

    /// <summary>
    /// Starts a full interval back, so that a first pull at time 0 already sends: 0 - (-60) is not
    /// below 60.
    /// </summary>
    private double _reloadSent = -TIMER_RELOAD;
    private bool loadingOnTop;

    private static void OnBeganDrag() => MessageBus.Annouce(new Message(MessageBusType.ChestRankingTap));

    private void OnEndDrag()
    {
        if (loadingOnTop || dataRanking.Count == 0 || loopList!.Scroll.Pull.Y <= PullToRefresh) return;
        loadingOnTop = true;
        dataRanking.Insert(0, new() { typeItem = ERankBMItem.Loading });
        loopList.SetCount(dataRanking.Count);
        // A pull 30 seconds after the last request sends nothing; the row shows for 1.5 seconds
        // and goes.
        if (Clock.RealTime - _reloadSent < TIMER_RELOAD)
        {
            Tween.Call(this, PretendedSeconds, () => EndRefresh()).RealTime();
            return;
        }

        _reloadSent = Clock.RealTime;
        GetTop100();
        if (IsSignedIn) Client.GetRankMe();
    }

    /// <summary>Slides the waiting row out of the list, and then runs the callback.</summary>
    private void EndRefresh(Action? done = null)
    {
        if (!loadingOnTop)
        {
            done?.Invoke();
            return;
        }

        loadingOnTop = false;
        // Otherwise a pretended wait still pending could end a later refresh too early.
        Tween.Kill(this);
        if (!IsWorking)
        {
            Finish();
            return;
        }

        loopList!.Scroll.ScrollBy(new(0, -LOADING_TOP), SlideSeconds);
        Tween.Call(this, SlideSeconds, Finish).RealTime();

        void Finish()
        {
            dataRanking.RemoveAll(static row => row.typeItem == ERankBMItem.Loading);
            // With a callback the count is left to it, as LoadLeaderboard swaps the whole list and
            // sets its own.
            if (done == null) loopList!.SetCount(dataRanking.Count, resetPosition: true);
            done?.Invoke();
        }
    }
}
