/*
 * Checks how tiles of the skins look and react, on a board built in a headless world. The
 * constructor sets up the message bus, the configs and the board, in that order, before a test
 * places a tile. Tests then drive the tile through bus messages and direct hits, step the world so
 * that the changes take effect, and read sprites, particles and alphas.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

public sealed class SkinTests : IDisposable
{
    private readonly Headless _world = new();

    public SkinTests()
    {
        MessageBus.Instance.Initialize();
        ConfigManager.Instance.configs = new GameConfigModel();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase();
        Template.Find("Gameplay/Board").Build();
        // The camera is read from the core only after the board template has been built.
        TileBase.CurrentCamera = GamePlayCore.Instance.cam;
    }

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData("qxz", 1, "fill-cyan", "3 1 6")]
    [InlineData("qxz", 2, "fill-lilac", "4 2 7")]
    [InlineData("corva", 3, "fill-pink", "3")]
    [InlineData("lavresse", 2, "fill-cyan", "4")]
    [InlineData("freshwell", 2, "fill-green", "2")]
    [InlineData("tamsel", 2, "hold-fill", "2")]
    [InlineData("brasswing", 1, "hold-fill", "1")]
    [InlineData("jxt", 4, "fill-orange", "0")]
    public void A_held_tile_shows_the_mood(string skin, int mood, string fill, string frames)
    {
        var tile = Place<SkinnedLongTile>(skin);
        // The ChangeTile message carries no data, so the mood has to be in bgIdxMoodChange before
        // it is sent.
        GlobalService.Instance.bgIdxMoodChange = mood;
        MessageBus.Annouce(new Message(MessageBusType.ChangeTile));
        _world.Step(2);
        tile.Hit(Vector2.One);
        // The start frames are joined in array order, so "3 1 6" also demands exactly three
        // particle systems, and "3" just one.
        Assert.Equal((fill, frames),
            (tile.spriteEffect.Sprite!.Name, string.Join(' ', tile.arrParticle.Select(sparks => (int)sparks.StartFrame.Low))));
        Assert.True(tile.arrParticle[0].IsEmitting && !tile.spriteCircle.Enabled);
    }

    [Fact]
    public void The_crown_blinks_on_the_fill_while_the_tile_is_held()
    {
        var tile = Place<TileLongBoy>("boy");
        tile.Hit(Vector2.One);
        _world.Run(0.5);
        // The crown dims to about 0.3 half a second into the hold and is back near 1 after a full
        // second.
        Assert.Equal(0.3, tile.crownCenter.Alpha, 0.05);
        Assert.Equal(tile.spriteEffect.Size.Y + 0.16, tile.crownCenter.Node.Y, 0.001);
        _world.Run(0.5);
        Assert.Equal(1, tile.crownBlink.Alpha, 0.05);
        tile.ShieldHit(Vector2.One);
        Assert.False(tile.crownCenter.Node.Active);
    }

    [Fact]
    public void A_short_tile_bursts_in_its_fever_look_and_tells_its_lane()
    {
        var tile = Place<TileShortBrasswing>("brasswing");
        var lanes = new List<object?>();
        MessageBus.Instance.Subscribe(MessageBusType.HitTile, message => lanes.Add(message.data));
        MessageBus.Annouce(new Message(MessageBusType.ChangeVFXFever, 1));
        MessageBus.Annouce(new Message(MessageBusType.ChangeVFXFever, 2));
        _world.Step(2);
        tile.Hit(Vector2.One);
        // The second hit must not announce the lane again: the list ends as a single 3, the lane
        // given by Place.
        tile.Hit(Vector2.One);
        _world.Step(2);
        Assert.Equal([3], lanes);
        Assert.Equal((true, false, 0f), (tile.particleFever!.IsPlaying, tile.particleNormal!.IsPlaying, tile.sprite.Alpha));
        // The tile stands at x 0 and is hit at (1, 1); the burst keeps the tile's x and has the
        // height of the hit.
        Assert.Equal(new Vector2(0, 1), tile.particleFever.Node.WorldPosition);
    }

    [Fact]
    public void A_tile_that_unlocks_a_theme_waits_on_the_line_of_its_lane()
    {
        var tile = Template.Find("Gameplay/Themes/UnlockTile").Build<TileUnlockTheme>();
        var game = GamePlayCore.Instance;
        var taps = 0;
        tile.OnTapUnlockTheme = () => taps++;
        tile.SetLane(2);
        // The node lies half the sprite's height below the line, so a sprite 4 high on a line at 0
        // gives y -2.
        Assert.Equal(new Vector2(game.LaneX(2), game.perfectLine.WorldPosition.Y - tile.sprite.Bounds.Size.Y / 2), tile.Node.WorldPosition);
        tile.OnPress(default!);
        Assert.Equal((2, 1), (tile.lane, taps));
    }

    private static T Place<T>(string skin) where T : TileBase
    {
        // The set is built inactive, so the search must include inactive nodes. Single makes the
        // test fail unless the set holds exactly one tile of type T.
        var set = Template.Find("themes/skinned/" + skin).BuildInactive().GetInChildren<TileSet>(includeInactive: true)!;
        var tile = set.tiles.OfType<T>().Single().Node.Copy().Need<T>();
        tile.Setup(new TilePlace(new NoteData(), Lane: 3, Vector2.Zero, new Vector2(2, 4), Length: 12, Index: 1));
        return tile;
    }
}
