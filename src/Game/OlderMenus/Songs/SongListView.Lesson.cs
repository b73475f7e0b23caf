/*
 * Runs the lesson as a routine that OnStart begins: it waits for a quiet screen, points at the
 * list, scrolls to a premium song the player can pay for and points at its price. The state is
 * currentStep, which the tutorial popup gets with posPoint. EndLesson may come at any moment from
 * a tap, a purchase or disabling, so the routine checks the step again after its waits.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

// A player who was told that a premium song can be afforded is shown where to buy it.
public partial class SongListView : IPointedSongList
{
    private const float ReadingSeconds = 2.5f;
    private const float ScrollSeconds = 0.3f;

    public Action<Vector2, int>? setPosPointTutorial { get; set; }
    public Vector2 posPoint { get; private set; }

    /// <summary>1 points at the list, 2 at the price of a premium song; 0 without a lesson.</summary>
    public int currentStep { get; private set; }

    public override void OnDisable()
    {
        if (World.IsRunning) EndLesson();
    }

    private IEnumerator PointAtPremiumSong()
    {
        if (!MessageBuyNewSongPopup.IsLessonDue) yield break;
        // A missing scene manager counts as not busy.
        yield return Wait.Until(static () => SSSceneManager.Instance is not { M_IsBusy: true } && !Overlays.Any);
        var place =
            _songs.FindIndex(static song => SongOffer.Of(song) is { Access: SongAccess.Diamonds } offer && SongPurchase.CanPay(offer));
        // Without an affordable premium song the lesson never starts and is not marked as known,
        // so it stays due.
        if (place < 0) yield break;
        // Step and position are set before the popup opens, so they are there for it to read.
        Point(Node, 1);
        ForceTutorialUI.Open(this);
        yield return Wait.Seconds(ReadingSeconds);
        if (currentStep == 0) yield break;
        // Songs stand below the feature rows: with 2 of those, the song at place 5 is row 7.
        list.ScrollTo(_features.Count + place, ScrollSeconds, share: 0.3f);
        // Twice the scroll's length, so that the row has come to rest before its position is
        // measured.
        yield return Wait.Seconds(ScrollSeconds * 2);
        if (currentStep == 1 && list.RowAt(_features.Count + place)?.Get<SongItemView>() is { } card) Point(card.controls.Node, 2);
    }

    private void Point(Node target, int step)
    {
        currentStep = step;
        // Measured from the middle of the screen: on 1080 x 1920, a centre at (900, 500) gives
        // (360, -460).
        posPoint = target.ScreenBounds().Center - Screen.Size / 2;
        setPosPointTutorial?.Invoke(posPoint, step);
    }

    private void EndLesson()
    {
        // Most calls come without a lesson, and they must neither mark it as known nor close a
        // popup.
        if (currentStep == 0) return;
        currentStep = 0;
        MessageBuyNewSongPopup.MarkKnown();
        SSSceneManager.Instance?.ClosePopupWithName(nameof(ForceTutorialUI));
    }
}
