using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What is seen between the tap on a checkpoint's tile and its loop: tiles race by while the bar and the score run up to where
/// the player had come; then there is a moment to get ready. It stands beside the board, before a view of its own.
/// </summary>
public sealed class SkipTileEffect : Component
{
    private const int poolCount = 10;

    /// <summary>Seconds at the end in which nothing races any more.</summary>
    private const float outroTime = 2;

    public Camera effectCamera = null!;
    public Particles particleEffect = null!;

    /// <summary>Copied for the tiles of the column; it has the look of the theme's short tile.</summary>
    public SpriteRenderer tile = null!;

    private readonly Queue<SpriteRenderer> tiles = [];
    private Action OnCompleted = static () => { };
    private float duration;
    private float speed;
    private float timer;
    private float top;
    private int previousLane;
    private bool isPlaying;

    /// <summary>That of the current scene.</summary>
    public static SkipTileEffect? Instance { get; private set; }

    public override void OnCreate()
    {
        Instance = this;
        effectCamera.Node.Active = false;
    }

    public override void OnDestroy()
    {
        if (Instance == this) Instance = null;
    }

    /// <param name="speed">World units a second.</param>
    /// <param name="star">How far the bar runs.</param>
    /// <param name="score">How far the score runs.</param>
    public void Play(float duration, float speed, int star, int score, Action onCompleted)
    {
        (this.duration, this.speed, OnCompleted) = (duration, speed, onCompleted);
        (timer, isPlaying) = (0, true);
        effectCamera.Node.Position = Vector2.Zero;
        effectCamera.Node.Active = true;
        top = effectCamera.WorldBounds.Max.Y;
        MakeTiles();
        particleEffect.Play();
        if (StarCrownBar.Instance is { } bar) bar.UpdateProgress(0, bar.GetPercentByStar(star), duration - outroTime);
        GamePlayCore.Instance.Node.Need<IncreaseScoreInGame>().UpdateScore(0, score, duration - outroTime);
    }

    public override void OnFrame()
    {
        if (!isPlaying) return;
        timer += Clock.Delta;
        effectCamera.Node.Y += speed * Clock.Delta;
        if (timer < duration - outroTime) FillView();
        else particleEffect.Stop();
        if (timer < duration) return;
        isPlaying = false;
        effectCamera.Node.Active = false;
        OnCompleted();
    }

    private void MakeTiles()
    {
        var provider = GamePlayCore.Instance.tileProvider;
        if (tiles.Count > 0 || provider.GetTileByType(NoteDataType.Single) is not { } model) return;
        (tile.Sprite, tile.Size) = (model.sprite.Sprite, model.sprite.Size);
        provider.ReuseTile(model);
        tiles.Enqueue(tile);
        while (tiles.Count < poolCount) tiles.Enqueue(tile.Node.Copy(Node).Need<SpriteRenderer>());
        foreach (var one in tiles) one.Size = new Vector2(GamePlayCore.Instance.tileSizeX, GamePlayCore.Instance.tileSizeY);
    }

    /// <summary>Stands the lowest tile on top of the column until it reaches beyond the view.</summary>
    private void FillView()
    {
        var view = effectCamera.WorldBounds;
        top = Math.Max(top, view.Min.Y);
        while (top < view.Max.Y && tiles.TryDequeue(out var lowest))
        {
            previousLane = NextLane(previousLane);
            lowest.Node.WorldPosition = new Vector2(view.Min.X + lowest.Size.X * (previousLane + 0.5f), top);
            top += lowest.Size.Y;
            tiles.Enqueue(lowest);
        }
    }

    /// <summary>The column goes to and fro between even and odd lanes.</summary>
    private static int NextLane(int lane) => lane % 2 == 0 ? Rand.Pick([1, 3]) : Rand.Pick([0, 2]);
}
