namespace Starlume;

/// <summary>What a checkpoint of a song is worth, and who has one without having saved it.</summary>
public partial class PlayerDataService
{
    /// <summary>The score up to a checkpoint, given the score of one loop without a mistake.</summary>
    public static int GetTotalScoreAtStar(int star, int flawlessScore) =>
        flawlessScore * Math.Max(1, Checkpoints.LoopAfter(Checkpoints.Reached(star)));

    /// <summary>Gives a player the checkpoint reached before there were any.</summary>
    public void GenerateCheckpointForOldUser(PlayerSongModel record, string songKey, int flawlessScore)
    {
        var star = Checkpoints.Reached(record.star);
        if (star > 0 && !GetPlayerData().HasSongCheckpoint(songKey))
            GetPlayerData().SaveSongCheckpoint(songKey, GetTotalScoreAtStar(star, flawlessScore), star, force: false);
    }
}
