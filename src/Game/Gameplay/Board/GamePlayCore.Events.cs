using System.Numerics;

namespace Starlume;

/// <summary>What others can follow. Positions are those of the world.</summary>
public sealed partial class GamePlayCore
{
    public event Action? OnGameSetUp;

    /// <summary>A loop begins.</summary>
    public event Action<int>? OnGameStart;

    /// <summary>The first loop after <see cref="Setup"/> begins.</summary>
    public event Action? OnGameFirstStart;

    /// <summary>The last tile of a loop has left the board.</summary>
    public event Action<int>? OnGameEndRound;

    /// <summary>Lost, because a tile went by.</summary>
    public event Action<TileBase>? OnGameEndTileGoOutOfScreen;

    /// <summary>Lost, because of a tap beside the tiles.</summary>
    public event Action<TileBase, Vector2>? OnGameEndClickWrong;

    public event Action<TileBase, Vector2>? OnTileHit_PointerDown;
    public event Action<TileBase, Vector2>? OnTileHit_PointerUp;
    public event Action<TileBase>? OnFirstTileHit;

    /// <summary>A short tile was hit, or a long one held to its end.</summary>
    public event Action<TileBase>? OnTileHit_Completed;

    /// <summary>A shield took the place of the player's hit.</summary>
    public event Action<TileBase, Vector2>? OnShieldHit_Completed;

    /// <summary>A tile was placed on the board.</summary>
    public event Action<TileBase>? OnTile_Setup;

    /// <summary>A tile was taken off the board unplayed.</summary>
    public event Action<TileBase>? OnRemoveTileForSync;

    public event Action<float>? OnChangeCurrentScale;

    /// <summary>The player goes on after a loss; the next tap brings the song back.</summary>
    public event Action? OnContinueGame;

    /// <summary>The board was stopped, at the end of a loop or from outside.</summary>
    public event Action? OnEndGame;
    public event Action? OnLoseGame;

    /// <summary>The song sounds from this second of its clip on.</summary>
    public event Action<float>? OnAudioStart;
    public event Action? OnAudioResume;
    public event Action? OnAudioPause;
    public event Action<float>? OnAudioSeek;

    internal void TellPlaced(TileBase tile) => OnTile_Setup?.Invoke(tile);
}
