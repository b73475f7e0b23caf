using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The base of artist and stage themes: pictures that follow the mood's background, and lights that answer taps.</summary>
/// <param name="tapSeconds">How long after each tap <see cref="AfterTap"/> runs.</param>
public abstract class PerformerTheme(float tapSeconds = 0) : ThemeNormal
{
    /// <summary>When <see cref="AfterTap"/> is due. A queue instead of a routine for each tap, so that play allocates nothing.</summary>
    private readonly Queue<float> _due = new(16);

    public override void OnEnable()
    {
        base.OnEnable();
        if (tapSeconds <= 0 || !GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        game.OnTileHit_PointerDown += OnTileHit;
        UntilDisabled(() => game.OnTileHit_PointerDown -= OnTileHit);
    }

    public override void OnFrame()
    {
        base.OnFrame();
        while (_due.TryPeek(out var time) && time <= Clock.Time)
        {
            _due.Dequeue();
            AfterTap();
        }
    }

    /// <summary>Reacts to the press of a tile.</summary>
    public void Tap()
    {
        if (OnTap()) _due.Enqueue(Clock.Time + tapSeconds);
    }

    protected sealed override void ChangeBgMainSprite(int mood)
    {
        base.ChangeBgMainSprite(mood);
        var index = mapIndexForBg[Math.Clamp(mood, 0, mapIndexForBg.Length - 1)];
        if (HasPicturesFor(index)) ShowMood(index);
    }

    protected virtual bool HasPicturesFor(int index) => index < moodChangeBgs.Length;

    /// <param name="index">Of the background that the mood has.</param>
    protected virtual void ShowMood(int index) { }

    /// <summary>Returns whether <see cref="AfterTap"/> is to follow.</summary>
    protected virtual bool OnTap() => false;

    protected virtual void AfterTap() { }

    /// <summary>Shows a light unless it is already on; returns whether it was switched on.</summary>
    protected static bool Flash(Node? light)
    {
        if (!light.Alive() || light.Active) return false;
        light.Active = true;
        return true;
    }

    protected static void SwitchOff(Node? light)
    {
        if (light.Alive()) light.Active = false;
    }

    private void OnTileHit(TileBase tile, Vector2 position) => Tap();
}
