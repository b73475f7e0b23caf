/*
 * Builds the named states of the result screen: an entry gives a finished game's figures to
 * Finish, which stores them in shared static state and then opens the result scene. The album
 * entry changes the config before that, and the level-up entry waits afterwards for its view.
 * Finish is also called by a reward test that needs a game settled.
 */
namespace Starlume.Game.Tests.Result;

internal sealed class ResultSamples : ISamples
{
    public Sample[] All =>
    [
        new("Result/nothing", game => Finish(game, stars: 0, score: 0, tiles: 0)),
        new("Result/new-best", game => Finish(game, stars: 3, score: 1_234_567, tiles: 150)),
        new("Result/below-best", game => Finish(game, stars: 1, score: 320, tiles: 40, best: 12_345)),
        new("Result/level-up", LevelUp),
        new("Result/album", game =>
        {
            PromoteAlbum(position: 0);
            Finish(game, stars: 2, score: 800, tiles: 90);
        }),
    ];

    public static void PromoteAlbum(int position)
    {
        var album = ConfigManager.Instance.configSongPack!.records.First(pack => pack.TypeP != TypesPack.FREE);
        // Replaces the whole promoted list with one album, then calls Init, so the helper is set
        // up after the new config is in place.
        ConfigManager.Instance.configsFrb!.defaultConfig.promoteAlbumConfigList =
            [new() { enable = true, albumId = $"{album.id}", promoteResultPosition = position }];
        PromoteAlbumHelper.Init();
    }

    private static void LevelUp(GameDriver game)
    {
        Finish(game, stars: 5, score: 4_200, tiles: 400);
        game.Until(() => ResultSceneController.Instance!.levelUp.Node.Active, what: "The new level");
        game.Settle();
    }

    public static void Finish(GameDriver game, int stars, int score, int tiles, int best = 0)
    {
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(101), "", GAME_PLAY_MODE.NORMAL, "");
        // Goes in before the scene opens: 320 against a best of 12,345 is the below-best sample.
        GlobalService.Instance.lastHighscore = best;
        Counter.star = stars;
        Counter.score = score;
        Counter.tile_hit = tiles;
        game.OpenScene(Scenes.ResultUI);
        game.Run(3);
    }
}
