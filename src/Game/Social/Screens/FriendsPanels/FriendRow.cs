using Starlume.Engine;

namespace Starlume;

/// <summary>One of the three players of a <see cref="FriendsPanel"/>.</summary>
public abstract class FriendRow : RankRow
{
    public UiText lblTotalCrown = null!;
    public UiText lblTotalStars = null!;

    public void Init(OnePlayerRankingData data, int index)
    {
        ShowRank(index);
        ShowPlayer(data.id, data.name, data.isVip);
        lblTotalCrown.Text = $"{data.totalCrown}";
        lblTotalStars.Text = $"{data.totalStar}";
    }
}

/// <summary>A third of the home's strip ("Ranking/FriendCell").</summary>
public class LeaderBoardHomeItemUGUI : FriendRow;

/// <summary>A full row in the profile view ("Ranking/FriendRow").</summary>
public sealed class LeaderboardProfileItemUGUI : FriendRow;
