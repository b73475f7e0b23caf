using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Teaches the players of AB_TUT_IMPROVEMENT: a lesson before the first game and before each new kind of tile, and hands that
/// point at a tile that was missed in the first game.
/// </summary>
public sealed class TutorialImprov : Component
{
    private const string ReviveShown = "free_revive_tutorial_shown";
    private const string ReviveClose = "free_revive_tutorial_close";

    public Node _leftHand = null!;
    public Node _rightHand = null!;

    /// <summary>Its parent is the bubble that is shown with it.</summary>
    public UiText _tutRevive = null!;

    /// <summary>Seconds before a lesson may be closed.</summary>
    public float timeForClose;

    // The hands' scale and their offset from the tile, in units of the board: for usual, tall and wide screens.
    public float sizeNormal, xNormal, yNormal;
    public float sizeIphoneX, xIphoneX, yIphoneX;
    public float sizeIpad, xIpad, yIpad;

    private LessonSheet? _sheet;
    private Action? _cbAfterClose;
    private int _tutState;

    public static bool IsInTest => AbtestController.Instance.GetOptionAb(ABName.AB_TUT_IMPROVEMENT) >= 0;

    public override void OnEnable()
    {
        var game = GamePlayCore.Instance;
        game.OnAudioResume += OnAudioResume;
        UntilDisabled(() => game.OnAudioResume -= OnAudioResume);
    }

    /// <param name="tutState">One of the lessons of <see cref="LessonSheet"/>.</param>
    public void ShowTut(int tutState, Action? cbAction)
    {
        _tutState = tutState;
        _cbAfterClose = cbAction;
        LessonSheet.MarkTaught(tutState);
        Report("shown");
        _sheet ??= LessonSheet.Build(Node);
        _sheet.Clicked = OnCloseClick;
        _sheet.Show(tutState, timeForClose);
    }

    public void OnCloseClick()
    {
        if (!_sheet.Alive() || !_sheet.TryClose()) return;
        Report("close");
        _leftHand.Active = _rightHand.Active = false;
        _cbAfterClose?.Invoke();
    }

    /// <summary>Points at the tiles with which the game goes on; returns false when there are none.</summary>
    public bool CheckShowHandTut()
    {
        if (!GamePlayLoseLogic.IsInstanceValid() || GamePlayLoseLogic.Instance.GetDualLowestTile() is not { } tiles) return false;
        var (size, x, y) = (Screen.Height / Screen.Width) switch
        {
            >= 2 => (sizeIphoneX, xIphoneX, yIphoneX),
            <= 1.5f => (sizeIpad, xIpad, yIpad),
            _ => (sizeNormal, xNormal, yNormal),
        };
        var game = GamePlayCore.Instance;
        foreach (var tile in tiles)
        {
            var isRight = tile.lane >= 2;
            var hand = isRight ? _rightHand : _leftHand;
            hand.Active = true;
            hand.Scale = new Vector2(size);
            hand.WorldPosition = game.cam.WorldToScreen(new Vector2(tile.MiddleX + (isRight ? x : -x), tile.Node.WorldPosition.Y + y));
        }

        _tutRevive.Key = tiles.Count > 2 ? "You missed the tile(s), tap to continue" : "You missed the tile, tap to continue";
        _tutRevive.Node.Parent!.Active = true;
        _tutRevive.Node.Parent.PopIn();
        Count(ReviveShown);
        return true;
    }

    private static int Count(string name)
    {
        var count = AnalyticsHelper.GetAccumulatedCount(name, 1);
        AnalyticsHelper.SetAccummulatedCount(name, count + 1);
        return count;
    }

    private void OnAudioResume()
    {
        if (!_tutRevive.Node.Parent!.Active) return;
        Count(ReviveClose);
        _leftHand.Active = _rightHand.Active = _tutRevive.Node.Parent.Active = false;
    }

    private void Report(string what)
    {
        if (_tutState > LessonSheet.Slides) return;
        var name = (_tutState == LessonSheet.Slides ? "slider_tutorial_popup_" : "main_gameplay_tutorial_popup_") + what;
        var count = Count(name);
        var song = GlobalService.Instance.CurrentSongPlay?.songName ?? "";
        if (_tutState == LessonSheet.Basics) AnalyticsHelper.LogNormalAnalytic(name, "accumulated_count", $"{count}");
        else AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, ["accumulated_count", count, "song_name", song]);
    }
}
