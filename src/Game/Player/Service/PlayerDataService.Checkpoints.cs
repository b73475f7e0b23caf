namespace Starlume;

/// <summary>What a checkpoint of a song is worth, and who has one without having saved it.</summary>
public partial class PlayerDataService
{
    /// <summary>The score of the game's song, played without a mistake up to a checkpoint.</summary>
    public static int GetTotalScoreAtStar(int star, GamePlayCore game) => game.FlawlessScore * Math.Max(1, TileStartCheckPoint.LoopAfter(star));

    /// <summary>Gives a player the checkpoint that he reached before there were any.</summary>
    public void GenerateCheckpointForOldUser(PlayerSongModel record, string songKey, GamePlayCore game)
    {
        var star = TileStartCheckPoint.ClampCheckpointToEndLoop(record.star);
        if (star > 0 && !GetPlayerData().HasSongCheckpoint(songKey)) GetPlayerData().SaveSongCheckpoint(songKey, GetTotalScoreAtStar(star, game), star, force: false);
    }
}
