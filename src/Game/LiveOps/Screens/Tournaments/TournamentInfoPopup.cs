/*
 * Lists the reward tiers held by TournamentPopup, one row each, where the index in the array is
 * the place counted from 0; without tiers the list is empty.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What the places of a tournament win.</summary>
public sealed class TournamentInfoPopup : StateView
{
    public UiList list = null!;

    private static TournamentReward[] Tiers => TournamentPopup.rewards ?? [];

    public override void OnSet(object? data)
    {
        AnalyticsHelper.LogTourPopupInfo();
        list.Show(Tiers.Length, static (rows, index) =>
        {
            var row = rows.NewRow("tier");
            row.Need<TournamentInfoRankRewardView>().Setdata(Tiers[index], index);
            return row;
        });
    }
}
