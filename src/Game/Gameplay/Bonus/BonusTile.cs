/*
 * Runs one tile of the bonus shower, from its setup to the moment it leaves the board. Setup
 * readies it for each use, OnFrame then watches its height and raises the events, and a hit dims
 * the icon and sends AddCoin. EndLoopBonusControl owns the tiles, counts that message and reuses a
 * tile once OnOutOfScreen is raised.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A coin or diamond of the bonus after a song. It has no note, is not judged, and may go by.</summary>
public sealed class BonusTile : TileShort
{
    private const float TakenAlpha = 0.2f;

    private static readonly NoteData NoNote = new();

    public SpriteRenderer iconSprite = null!;

    /// <summary>0 for a coin, 1 for a diamond.</summary>
    public UiStates typeState = null!;

    public event Action<BonusTile, bool>? OnVisibleChanged;
    public event Action<BonusTile>? OnOutOfScreen;
    public event Action<BonusTile>? OnReachSyncLine;

    public bool outScreen { get; private set; }
    public bool isVisible { get; private set; }

    /// <param name="index">From 1.</param>
    /// <param name="type">"coin" or "diamond".</param>
    public void Setup(float startX, float startY, int index, string type)
    {
        var game = GamePlayCore.Instance;
        // The lane is 0 in whichever column the tile stands; startX alone sets the column.
        Setup(new TilePlace(NoNote, 0, new Vector2(startX, startY), new Vector2(game.tileSizeX, game.tileSizeY), 0, index));
        SetSize(game.tileSizeX, game.tileSizeY);
        // A reused tile still has outScreen set, and would not report leaving again without this.
        outScreen = false;
        isVisible = false;
        typeState.Set(type == "diamond" ? 1 : 0, animated: false);
        iconSprite.Alpha = 1;
    }

    public void SetSize(float sizeX, float sizeY)
    {
        sprite.Size = new Vector2(sizeX, sizeY);
        iconSprite.Node.Y = sizeY / 2;
        SetBoxSize(sprite.Size, sizeY / 2);
    }

    /// <summary>Blinks three times.</summary>
    public void LoseEffect()
    {
        foreach (var picture in new[] { sprite, iconSprite }) picture.FadeTo(0.1f, 0.2f).Loop(3).OnDone(() => picture.Alpha = 1);
    }

    public override void OnFrame()
    {
        var game = GamePlayCore.Instance;
        // Visible means no more than being below the top, so a tile that leaves at the bottom does
        // not raise this event.
        if (isVisible != Node.WorldPosition.Y < game.top.WorldPosition.Y)
        {
            isVisible = !isVisible;
            OnVisibleChanged?.Invoke(this, isVisible);
        }

        UpdatePosition(game.syncLine.WorldPosition.Y);
        if (reachedSyncThisFrame) OnReachSyncLine?.Invoke(this);
        if (outScreen || !IsTotallyOutOfScreen(game.bottom.WorldPosition.Y)) return;
        // Set before the event, so that it is raised once for each Setup.
        outScreen = true;
        OnOutOfScreen?.Invoke(this);
    }

    protected override void DoHitEffect(Vector2 worldPosition)
    {
        base.DoHitEffect(worldPosition);
        iconSprite.Alpha = TakenAlpha;
        AudioEffectManager.Instance.PlayHitCoin();
        MessageBus.Annouce(new Message(MessageBusType.AddCoin, worldPosition));
    }
}
