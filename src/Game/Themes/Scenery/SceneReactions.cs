using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What every scene does besides what its theme class does: it glows in fever, gains pieces with stars and sparkles at taps.
/// </summary>
public sealed class SceneReactions : Component
{
    private const float FeverSeconds = 0.5f;

    /// <summary>Transparent until fever.</summary>
    public SpriteRenderer feverGlow = null!;
    public float feverStrength = 0.5f;

    /// <summary>Emits during fever.</summary>
    public Particles feverAir = null!;

    /// <summary>Shown from the first star on, from the second, and so on.</summary>
    public Node[] starPieces = [];

    /// <summary>Emits one particle at each tap.</summary>
    public Particles tapAir = null!;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.FeverModeColor, OnFever);
        this.Listen(MessageBusType.ActionPhaseBG, OnStars);
        if (!GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        game.OnTileHit_PointerDown += OnTap;
        UntilDisabled(() => game.OnTileHit_PointerDown -= OnTap);
    }

    private void OnFever(Message message)
    {
        if (message.data is not Color color) return;
        var isFever = color != Color.White;
        Tween.Kill(feverGlow);
        feverGlow.FadeTo(isFever ? feverStrength : 0, FeverSeconds);
        if (isFever) feverAir.Play();
        else feverAir.Stop();
    }

    // A game that starts at a checkpoint skips stars.
    private void OnStars(Message message)
    {
        if (message.data is int stars) ScenePieces.Show(starPieces.AsSpan(0, Math.Clamp(stars, 0, starPieces.Length)));
    }

    private void OnTap(TileBase tile, Vector2 position) => tapAir.Emit(1);
}
