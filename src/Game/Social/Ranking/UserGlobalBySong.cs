namespace Starlume;

/// <summary>One row of a song's worldwide leaderboard.</summary>
public sealed class UserGlobalBySong : SongDataRanking
{
    public string facebook_id = "";
    public string facebook_name = "";
    public int level;
    public int score;
    public int rank;
    public int isVip;
    public int multiplier;
    public string? country;
}
