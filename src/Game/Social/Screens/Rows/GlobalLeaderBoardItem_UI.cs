/*
 * Brings two kinds of ranking record into the same row. Each InitUI overload notes which list it
 * serves, replaces an empty name in the record itself and passes the fields to ResetUI. That fills
 * the parts shared through RankRow, then the crowns and the level.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A row of the lists that rank friends or all signed-in players by crowns and level ("Ranking/PlayerRow").</summary>
public sealed class GlobalLeaderBoardItem_UI : RankRow
{
    public const string Unknown = "Unknown";

    public UiText lblTotalGrown = null!;
    public UiText lblLevel = null!;

    public bool isLeadderBoardFriend { get; private set; }

    /// <summary>The kind of the last fill that had a record.</summary>
    public bool isFriendCache { get; private set; }
    public bool inited { get; private set; }

    public void InitUI(int rank, OnePlayerRankingData? friend)
    {
        // Set before the null check, so a fill without a record changes this flag while
        // isFriendCache still describes the content on the row.
        isLeadderBoardFriend = true;
        if (friend == null) return;
        if (friend.name.Length == 0) friend.name = Unknown;
        ResetUI(friend.country, rank, friend.id, friend.name, friend.level, friend.totalCrown, friend.isVip);
    }

    public void InitUI(int rank, GlobalRankingPlayer? player)
    {
        isLeadderBoardFriend = false;
        if (player == null) return;
        if (player.user_name.Length == 0) player.user_name = Unknown;
        ResetUI(player.country, rank, player.user_id, player.user_name, player.level, player.total_crown, player.isVip);
    }

    public void ResetUI(string? country, int rank, string id, string name, int level, int crowns, int isVip)
    {
        inited = true;
        isFriendCache = isLeadderBoardFriend;
        AddFlag(country);
        ShowRank(rank);
        // An empty id, like the player's own, highlights the row and requests no picture.
        ShowPlayer(id, name, isVip);
        lblTotalGrown.Text = $"{crowns}";
        lblLevel.Text = LevelText(level);
    }
}
