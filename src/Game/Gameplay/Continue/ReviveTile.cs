using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A button in the shape of a tile, on the lane where the game was lost; the count-down runs around its sign.</summary>
public sealed class ReviveTile : Component, IPressTarget
{
    internal const string RevivedKey = "REVIVED";

    /// <summary>How many lanes wide the zone is that takes taps, for players of the test.</summary>
    private const int WideZone = 10;

    /// <summary>"normal", "vip", "free" or "extra_revive".</summary>
    public UiStates tileVS = null!;
    public UiImage progress = null!;
    public UiNumber extraReviveCount = null!;
    public Node touchZone = null!;

    /// <summary>What pulses and dips; the touch zone keeps its size.</summary>
    public Node body = null!;
    public UiImage? IconAds;

    /// <summary>The names of the old and of the new icon.</summary>
    public string[] arrIconAds = ["play", "video"];

    private bool _isFree;

    public Action? OnClicked { get; set; }
    public Action? OnBGClicked { get; set; }

    public override void OnEnable()
    {
        if (IconAds.Alive()) IconAds.Icon = arrIconAds[!ConfigManager.Instance.configsFrb.UsingIconAdsNew ? 0 : 1];
    }

    public override void OnDisable() => StandStill();

    public void OnPress(Press press)
    {
        Tween.Kill(body);
        new TweenSequence(body).Append(body.ScaleTo(0.9f, 0.2f)).Append(body.ScaleTo(1, 0.2f));
    }

    [Bindable]
    public void OnPointerClick()
    {
        if (_isFree && GlobalService.Instance.CurrentSongPlay is { } song)
            AnalyticsHelper.LogEventSongReviveSafetyNet(song, Counter.continue_count, "normal");
        Prefs.SetInt(RevivedKey, 1);
        OnClicked?.Invoke();
    }

    [Bindable]
    public void OnBackgroundClick() => OnBGClicked?.Invoke();

    /// <summary>Shows the tile on a lane of the board, with its middle on the perfect line.</summary>
    public void Refresh(string type, int lane, bool showProgress, int freeRevives = 0)
    {
        if (!GamePlayCore.IsInstanceValid()) return;
        var game = GamePlayCore.Instance;
        var place = game.cam.WorldToScreen(new Vector2(game.LaneX(lane), game.perfectLine.WorldPosition.Y));
        var unit = game.cam.WorldToScreen(Vector2.One) - game.cam.WorldToScreen(Vector2.Zero);
        var rect = Node.MakeRect();
        rect.Size = new Vector2(game.tileSizeX, game.tileSizeY) * unit;
        touchZone.MakeRect().Width = rect.Size.X * (ContinueChoices.IsIn(ABName.AB_EXPAND_CONTINUE_TOUCH_ZONE) ? WideZone : 1);
        Node.Active = true;
        // Not the place in the world: the popup may still be growing.
        rect.AnchoredPosition = place - Screen.Size / 2;
        tileVS.Set(type, animated: false);
        extraReviveCount.Value = Math.Max(0, freeRevives);
        progress.Node.Active = showProgress;
        StandStill();
        if (type is "vip" or "free" || ContinueChoices.IsIn(ABName.AB_ANIM_BUTTON_CONTINUE))
            body.ScaleTo(1.1f, 0.65f).Delay(0.45f).Ease(Ease.OutSine).Loop(-1);
        _isFree = type == "free";
        if (_isFree && GlobalService.Instance.CurrentSongPlay is { } song)
            AnalyticsHelper.LogEventSongReviveImpressionSafetyNet(song, "normal");
    }

    /// <param name="value">What is left of the count-down, 1 to 0.</param>
    public void UpdateProgress(float value) => progress.FillAmount = value;

    private void StandStill()
    {
        Tween.Kill(body);
        body.Scale = Vector2.One;
    }
}
