/*
 * Shows the steps of ProgressionSongReward, which owns the progress, the claimed count and the
 * flag that this popup is open. Claiming goes through it with the place given at opening, and the
 * refreshed list then fills the rows from its new state.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The popup of <see cref="ProgressionSongReward"/>: one row for each step.</summary>
public sealed class RewardSongList : StateView
{
    public UiText hint = null!;
    public UiList list = null!;

    private string _place = "";

    public override void OnSet(object? data)
    {
        (var target, _place) = data as (int, string)? ?? (0, "");
        ProgressionSongReward.enablePopupReward = true;
        AnalyticsHelper.LogScreenView("fs_reward");
        hint.Key = ProgressionSongReward.CountsStars ? "reward.progress_stars" : "reward.progress_coins";
        var steps = ProgressionSongReward.Steps;
        list.Show(steps.Count, (rows, index) => rows.NewRow("Step").Need<RewardStepRow>().Fill(steps[index], index));
        // Stops one row above the first step that reaches the target: for steps at 10, 20 and 30
        // and a target of 20, it scrolls to row 0. If no step reaches it, the list starts at the
        // top.
        list.ScrollTo(Math.Max(0, steps.FindIndex(step => step.Target >= target) - 1));
    }

    [Bindable]
    public void OnClaim()
    {
        ProgressionSongReward.Claim(_place);
        list.Refresh();
    }

    public override void Close()
    {
        // Tested before the base call, while IsOpen still tells whether this call is the one that
        // closes the popup.
        if (IsOpen) ProgressionSongReward.enablePopupReward = false;
        base.Close();
    }
}

/// <summary>A step of the song progression: its songs, and a bar, a claim button or a check mark.</summary>
public sealed class RewardStepRow : Component
{
    public UiNumber songs = null!;
    public RewardBar bar = null!;
    public Node coin = null!;
    public Node star = null!;
    public UiStates states = null!;

    public Node Fill(RewardStep step, int index)
    {
        songs.Value = step.Songs;
        bar.Show(ProgressionSongReward.Progress, step.Target);
        (coin.Active, star.Active) = (!ProgressionSongReward.CountsStars, ProgressionSongReward.CountsStars);
        // Claimed is also the index of the next step, so at most one row is due. With 2 claimed,
        // rows 0 and 1 are checked and row 2 is due or locked.
        var isDue = index == ProgressionSongReward.Claimed && ProgressionSongReward.CanClaim;
        states.Set(isDue ? "Due" : index < ProgressionSongReward.Claimed ? "Claimed" : "Locked", animated: false);
        return Node;
    }
}
