using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The word hunt's letter on a tile. There is one for the board, so it fits any tile set: it joins the first short tile that is due,
/// and is collected when the player hits that tile. A letter that went by comes again.
/// </summary>
public sealed class TileWord : Component
{
    /// <summary>Stands on the board.</summary>
    public Node badge = null!;
    public UiText label = null!;
    public Particles sparks = null!;

    /// <summary>Shows the word so far after each letter.</summary>
    public Node notice = null!;
    public UiText noticeText = null!;

    private GamePlayCore _game = null!;
    private int _tileIndex;

    /// <summary>The tile that carries the letter.</summary>
    public TileBase? Tile { get; private set; }

    public override void OnCreate()
    {
        _game = GamePlayCore.Instance;
        _game.collectWordVFX = sparks;
        _game.OnTile_Setup += OnTilePlaced;
        _game.OnTileHit_PointerDown += OnTileHit;
        _game.OnChangePosTileForSync += Follow;
        var hunt = WordHuntManager.Instance;
        hunt.OnNotification += ShowWord;
        UntilDestroyed(() => hunt.OnNotification -= ShowWord);
    }

    public override void OnFrame()
    {
        if (!Tile.Alive()) return;
        if (Tile.globalIndex != _tileIndex || !_game.activeTiles.Contains(Tile)) Detach();
        else Follow(Tile);
    }

    private void OnTilePlaced(TileBase tile)
    {
        var index = _game.letterCollected;
        if (index >= _game.letters.Count || Tile.Alive() || tile is not TileShort) return;
        var time = (float)_game.TimeOf(tile.noteData);
        if (time < _game.timeToSpawnLetter) return;
        _game.timeToSpawnLetter = time + _game.intervalUntilRespawn;
        _game.letterShown++;
        _game.letterShownInfos.Add(new LetterShownInfo(index, _game.letters[index], time, LetterPosition.CENTER));
        Tile = tile;
        _tileIndex = tile.globalIndex;
        tile.TileWord = this;
        label.Text = _game.letters[index];
        badge.Active = true;
        Follow(tile);
    }

    private void Follow(TileBase tile)
    {
        if (tile == Tile) badge.WorldPosition = new Vector2(tile.Node.WorldPosition.X, tile.MiddleY);
    }

    private void OnTileHit(TileBase tile, Vector2 position)
    {
        if (tile != Tile || tile.globalIndex != _tileIndex) return;
        Detach();
        WordHuntManager.Instance.Collect(_game.letters[_game.letterCollected]);
        _game.TileWord_OnHit(tile);
    }

    private void Detach()
    {
        Tile!.TileWord = null;
        Tile = null;
        badge.Active = false;
    }

    private void ShowWord()
    {
        var hunt = WordHuntManager.Instance;
        var missing = hunt.GetLettersToCollect().Positions;
        noticeText.Text = string.Join(' ', hunt.word.Select((letter, i) => missing.Contains(i) ? '_' : letter));
        notice.Active = false;
        notice.Active = true;
    }
}
