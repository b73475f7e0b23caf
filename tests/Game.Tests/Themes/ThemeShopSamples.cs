using System.Numerics;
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
        new("ThemeShop/skins-1", game => Hold(game, "corva", "brasswing", "qxz", "boy")),
        new("ThemeShop/skins-2", game => Hold(game, "lavresse", "freshwell", "jxt", "tamsel")),
    ];

    /// <summary>Loads a song in the default theme for a player who has started three.</summary>
    public static ThemeShop Open(GameDriver game)
    {
        Prefs.SetInt("song_start_total", 3);
        return game.LoadSong().themeShop;
    }

    public static void BecomeMember() => PlayerDataService.Instance.SetVipPass(1);

    /// <summary>One held tile of each skin, side by side.</summary>
    private static void Hold(GameDriver game, params string[] skins)
    {
        var screen = game.LoadSong();
        screen.SetVisibleStartTile(false);
        screen.uiBoost.Node.Active = false;
        var core = GamePlayCore.Instance;
        foreach (var (lane, skin) in skins.Index())
        {
            var scene = Template.Find("themes/skinned/" + skin).BuildInactive();
            var tile = scene.GetInChildren<TileLong>(includeInactive: true)!.Node.Copy(core.Node).Need<TileLong>();
            scene.DestroyNow();
            var place = new Vector2(core.LaneX(lane), core.bottom.WorldPosition.Y + 2);
            tile.Setup(new TilePlace(new NoteData(), lane, place, new Vector2(core.tileSizeX, core.tileSizeY), Length: 13, Index: lane + 1));
            tile.Hit(place + new Vector2(0, 4));
        }

        game.Run(0.6);
    }
}
