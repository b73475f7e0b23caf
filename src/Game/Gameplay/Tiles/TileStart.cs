using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The tile that the player taps to begin a game. It waits on the line and is not a part of the song.</summary>
public partial class TileStart : Component, IPressTarget
{
    private const float HitAlpha = 0.2f;

    public SpriteRenderer sprite = null!;
    public BoxCollider hit_box = null!;

    /// <summary>Bears the tile's texts.</summary>
    public UiCanvas UI = null!;
    public UiText textStart = null!;

    /// <summary>For the festive season.</summary>
    public Node? snowObj;

    /// <summary>The player began a game.</summary>
    public static event Action? onStartNormal;

    /// <summary>A game is about to begin at a checkpoint: with so many stars and crowns, and this score.</summary>
    public static event Action<int, int>? onBeginStartInCheckpoint;

    /// <summary>It begins now.</summary>
    public static event Action<int, int>? onStartInCheckPoint;

    public int lane { get; private set; }

    /// <summary>No game was begun since the tile was shown.</summary>
    protected bool IsWaiting => UI.Node.Active;

    protected static GamePlayCore Game => GamePlayCore.Instance;

    public virtual void ShowAtLane(int laneIndex)
    {
        Node.Active = true;
        Game.OnGameStart -= OnGameStart;
        Game.OnGameStart += OnGameStart;
        sprite.Size = hit_box.Size = new Vector2(Game.tileSizeX, Game.tileSizeY);
        sprite.Alpha = 1;
        UI.Node.Active = true;
        if (snowObj.Alive()) snowObj.Active = ConfigManager.Instance.configsFrb.showXmasHat2;
        UpdateUIThemeSelectionV2();
        SetLane(laneIndex);
    }

    public void SetLane(int laneIndex)
    {
        lane = laneIndex;
        Node.WorldPosition = new Vector2(Game.LaneX(lane), Game.perfectLine.WorldPosition.Y - Game.tileSizeY / 2);
    }

    /// <summary>The texts of the tile stand on the board that this camera sees.</summary>
    public void SetCam(Camera camera) => UI.Camera = camera;

    /// <summary>The outline takes the opposite colour.</summary>
    public void SetTextColor(Color color) =>
        (textStart.Color, textStart.OutlineColor) = (color, new Color(1 - color.R, 1 - color.G, 1 - color.B));

    public virtual void Hide()
    {
        Game.OnGameStart -= OnGameStart;
        sprite.Alpha = HitAlpha;
        UI.Node.Active = false;
        if (snowObj.Alive()) snowObj.Active = false;
        onStartNormal?.Invoke();
    }

    /// <summary>Leaves the board to another start tile.</summary>
    public void Withdraw()
    {
        Game.OnGameStart -= OnGameStart;
        Node.Active = false;
    }

    /// <summary>The game begins with the press, not when the finger leaves.</summary>
    public virtual void OnPress(Press press)
    {
        if (!IsWaiting) return;
        if (bIsTileForPreviewUnlock)
        {
            OnTapUnlockTheme?.Invoke();
            return;
        }

        if (GlobalService.Instance.isSkipCheckPointOnboarding || !Game.StartGame()) return;
        TileBase.Haptic();
        ReportStart();
    }

    protected virtual void OnGameStart(int loop) => Hide();

    protected static void TellBegins(CheckpointDataModel checkpoint)
    {
        LogEventSongPlayed(isNormal: false);
        onBeginStartInCheckpoint?.Invoke(checkpoint.star, checkpoint.score);
    }

    protected static void TellStarted(CheckpointDataModel checkpoint) => onStartInCheckPoint?.Invoke(checkpoint.star, checkpoint.score);
}
