using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

internal sealed class ThemeShopSamples : ISamples
{
    public Sample[] All =>
    [
        new("ThemeShop/strip", game => Open(game)),
        new("ThemeShop/locked", game => Open(game).ShowTileForUnlock("QXZ")),
        new("ThemeShop/tile-sets", game =>
        {
            BecomeMember();
            Open(game);
            game.Tap("TileSetPanel/CANDY");
        }),
    ];

    /// <summary>Loads a song in the default theme for a player who has started three.</summary>
    public static ThemeShop Open(GameDriver game)
    {
        Prefs.SetInt("song_start_total", 3);
        return game.LoadSong().themeShop;
    }

    public static void BecomeMember() => PlayerDataService.Instance.SetVipPass(1);
}
