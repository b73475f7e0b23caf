using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A concert: a moving audience, bars that rise while tiles are played, fire at the first star and notes at the third.</summary>
public sealed class ThemeRock : ScenicTheme
{
    public Node? fireUp;
    public Node? musicNote1;
    public Node? musicNote2;
    public SpectrumController spectrum = null!;

    /// <summary>Pictures of the audience, which fade into each other in turn.</summary>
    public SpriteRenderer[] effects = [];

    private Tween? _audience;

    public override void OnEnable()
    {
        base.OnEnable();
        _audience?.Kill();
        _audience = StarReactions.TakeTurns(this, effects);
        if (!GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        game.OnTileHit_PointerDown += OnPress;
        game.OnTileHit_PointerUp += OnRelease;
        game.OnGameEndRound += OnEndRound;
        UntilDisabled(() =>
        {
            game.OnTileHit_PointerDown -= OnPress;
            game.OnTileHit_PointerUp -= OnRelease;
            game.OnGameEndRound -= OnEndRound;
        });
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        _audience?.Kill();
    }

    protected override void OnStars(int stars)
    {
        if (stars == 1) ScenePieces.Show(fireUp);
        if (stars == 3) ScenePieces.Show(musicNote1, musicNote2);
    }

    private void OnPress(TileBase tile, Vector2 position) => spectrum.NoteTouch(touchOn: true, forceEnd: false);

    private void OnRelease(TileBase tile, Vector2 position) => spectrum.NoteTouch(touchOn: true, forceEnd: true);

    private void OnEndRound(int loop) => spectrum.NoteTouch(touchOn: false, forceEnd: false);
}
