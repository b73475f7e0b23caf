using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows after a revive which tiles have to be tapped first, until the player does.</summary>
public sealed class EffectTouchStart : Component
{
    /// <summary>Stands on the board; there are as many of it as tiles can be due together.</summary>
    public Node hint = null!;

    private readonly Node[] listEffectTouch = new Node[GamePlayCore.MAX_LANE];
    private GamePlayCore game = null!;

    public override void OnCreate()
    {
        listEffectTouch[0] = hint;
        for (var i = 1; i < listEffectTouch.Length; i++) listEffectTouch[i] = hint.Copy(Node);
    }

    public override void OnEnable()
    {
        game = GamePlayCore.Instance;
        game.OnTileHit_PointerDown += OnHit;
        UntilDisabled(() => game.OnTileHit_PointerDown -= OnHit);
        game.OnGameEndClickWrong += OnHit;
        UntilDisabled(() => game.OnGameEndClickWrong -= OnHit);
        game.OnContinueGame += ShowAfterRevive;
        UntilDisabled(() => game.OnContinueGame -= ShowAfterRevive);
        game.OnGameStart += OnGameStart;
        UntilDisabled(() => game.OnGameStart -= OnGameStart);
        Hide();
    }

    private void OnHit(TileBase tile, Vector2 position) => Hide();

    private void OnGameStart(int loop) => Hide();

    private void Hide()
    {
        foreach (var hint in listEffectTouch) hint.Active = false;
    }

    private void ShowAfterRevive()
    {
        Hide();
        // The first game has hands of its own.
        if (TutorialImprov.IsInTest && !PlayerDataService.Instance.isTutorialDone) return;
        var line = game.perfectLine.WorldPosition.Y;
        var next = game.activeTiles.Find(tile => !tile.IsRed && (tile is SlideTile || !tile.isHit));
        if (next is SlideTile { isHit: true } held && held.GetYTop() > line)
        {
            // The finger goes on where the slide crosses the line.
            Show(0, new Vector2(held.GetPosXByY(line), line));
            return;
        }

        if (GamePlayLoseLogic.Instance.GetDualLowestTile() is not { } tiles) return;
        for (var i = 0; i < Math.Min(tiles.Count, listEffectTouch.Length); i++) Show(i, new Vector2(tiles[i].MiddleX, tiles[i].MiddleY));
    }

    private void Show(int index, Vector2 place)
    {
        listEffectTouch[index].WorldPosition = place;
        listEffectTouch[index].Active = true;
    }
}
