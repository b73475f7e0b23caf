/*
 * Sets up named scenes of the theme shop, the held tiles of the skins and two bundle themes, each
 * by a function that drives a game to the wanted state. Experiments, membership and start counts
 * are put in place before the song is loaded. The public helpers are also the way ThemeShopTests
 * reaches the same states.
 */
using System.Numerics;
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Themes;

internal sealed class ThemeShopSamples : ISamples
{
    public Sample[] All =>
    [
        new("ThemeShop/strip", game => Open(game)),
        new("ThemeShop/locked", game => Open(game).ShowTileForUnlock("QXZ")),
        new("ThemeShop/tile-sets", game =>
        {
            // Membership is granted before the song loads, and only then is the tile set tapped.
            BecomeMember();
            Open(game);
            game.Tap("TileSetPanel/CANDY");
        }),
        new("ThemeShop/skins-1", game => Hold(game, "corva", "brasswing", "qxz", "boy")),
        new("ThemeShop/skins-2", game => Hold(game, "lavresse", "freshwell", "jxt", "tamsel")),
        new("ThemeShop/tile-offers", game =>
        {
            OfferTileSets();
            Open(game);
            game.Tap("TileSetPanelV2/CANDY");
        }),
        new("Themes/from-a-bundle", game =>
        {
            // Play loads the bundle before the song begins; the local services connected in
            // Prepare come first.
            ThemedGame.Play(game, "ROAMFOLK");
            MessageBus.Annouce(new Message(MessageBusType.ActionPhaseBG, 3));
            game.Run(2);
        }) { Prepare = _ => LocalServices.Connect() },
        new("Themes/sliced-fever", game =>
        {
            OpenSliced(game).RunBgFeverMode(true);
            game.Run(0.3);
        }) { Prepare = _ => LocalServices.Connect() },
    ];

    /// <summary>Loads a song in the default theme for a player who has started three.</summary>
    public static ThemeShop Open(GameDriver game)
    {
        // The count has to be set before the load: with a fresh player the shop's node stays
        // inactive.
        Prefs.SetInt("song_start_total", 3);
        return game.LoadSong().themeShop;
    }

    public static void BecomeMember() => PlayerDataService.Instance.SetVipPass(1);

    /// <summary>Joins the tests of the panel's second variant: CANDY takes a video, EMBER a membership.</summary>
    public static void OfferTileSets()
    {
        Device.IsForcedOffline = false;
        BoardGame.Join("AB_THEME_SELECTION", "");
        BoardGame.Join("AB_THEME_SELECTION_V2",
            """{"songStartX": 0, "levelX": -1, "listTheme": [{"type": 1, "name": "CANDY"}, {"type": 2, "name": "EMBER"}]}""");
    }

    /// <summary>Loads a song with the fever option that brings the sliced backdrop. The game must be online.</summary>
    public static SliceAnim OpenSliced(GameDriver game)
    {
        // Models already listed under this name are removed first, so that none of them stands
        // beside the option joined next.
        AbtestController.Instance.listAllAbtestModel.RemoveAll(test => test.GetAbName() == ABName.AB_FEVER_MODE5);
        BoardGame.Join("AB_FEVER_MODE5", "3|on");
        ThemedGame.Load(game, CosmeticController.linkSliceAnim);
        var screen = game.LoadSong();
        // The backdrop appears some time after the song has loaded; waiting for it is what makes
        // the non-null return hold.
        game.Until(() => screen.sliceAnim.Alive());
        return screen.sliceAnim!;
    }

    /// <summary>One held tile of each skin, side by side.</summary>
    private static void Hold(GameDriver game, params string[] skins)
    {
        var screen = game.LoadSong();
        screen.SetVisibleStartTile(false);
        screen.uiBoost.Node.Active = false;
        var core = GamePlayCore.Instance;
        // The position in the list is the lane, counted from 0, so the first skin stands in lane 0
        // with tile index 1.
        foreach (var (lane, skin) in skins.Index())
        {
            var scene = Template.Find("themes/skinned/" + skin).BuildInactive();
            // The tile is copied under the core before its scene is destroyed; the other way round
            // there would be nothing left to copy.
            var tile = scene.GetInChildren<TileLong>(includeInactive: true)!.Node.Copy(core.Node).Need<TileLong>();
            scene.DestroyNow();
            var place = new Vector2(core.LaneX(lane), core.bottom.WorldPosition.Y + 2);
            tile.Setup(
                new TilePlace(new NoteData(), lane, place, new Vector2(core.tileSizeX, core.tileSizeY), Length: 13, Index: lane + 1));
            tile.Hit(place + new Vector2(0, 4));
        }

        // One run after the last hit lets the effects of all the tiles develop together.
        game.Run(0.6);
    }
}
