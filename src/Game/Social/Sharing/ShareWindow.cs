namespace Starlume;

/// <summary>Cuts the three rows of a shared picture out of a board. The rows come with full names and ids, in rank order.</summary>
public static class ShareWindow
{
    private const int Rows = 3;

    /// <summary>The player and two neighbours; null when the player is not on the board.</summary>
    public static ShareDataRepones? Around(TYPESCENESHARE scene, List<RawDataUserShare> board, string playerId)
    {
        var own = playerId.Length == 0 ? -1 : board.FindIndex(row => row.fbId == playerId);
        if (own < 0) return null;
        var (indexMe, neighbours) = own == 0 ? (1, new[] { 1, 2 })
            : own == board.Count - 1 ? (3, [own - 1, own - 2]) : (2, [own + 1, own - 1]);
        board[own].me = true;
        var others = neighbours.Where(index => index >= 0 && index < board.Count).Select(index => Anonymous(board[index]));
        var request = Of(scene, [board[own], .. others], indexMe);
        request.myRank = board[own].rank;
        return request;
    }

    /// <summary>A request with one to three chosen rows, filled up to three.</summary>
    public static ShareDataRepones Of(TYPESCENESHARE scene, List<RawDataUserShare> rows, int indexMe)
    {
        if (rows.Count < Rows) rows.Sort(new ShareDataUserComparer());
        for (; rows.Count < Rows; indexMe--) rows.Add(new RawDataUserShare(0) { rank = rows[^1].rank + 1 });
        return new() { typeScene = scene.ToString(), rawDataUser = rows, indexMe = Math.Max(1, indexMe) };
    }

    /// <summary>Takes the id from another player's row and shortens its name.</summary>
    public static RawDataUserShare Anonymous(RawDataUserShare row)
    {
        row.fbId = null;
        row.name = SocialPost.ParseNameUserToShare(row.name);
        return row;
    }
}
