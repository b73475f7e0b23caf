using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>How a page fits its room, and how it slides in and out.</summary>
public sealed partial class InAppSurveyQuestion
{
    public const float padding = 74;
    public const float top_padding = 82;

    /// <summary>The share of the page's height that the answers may take.</summary>
    private const float RoomShare = 0.785f;

    private const double SlideDelay = 0.185;

    public Node titleRect = null!;
    public Node mainRect = null!;
    public Node botRect = null!;
    public CanvasGroupController canvasCtrl = null!;

    /// <summary>What slides, in order. The answers are inserted after the first. No layout may place these nodes.</summary>
    public List<Node> moveItems = [];

    /// <summary>Seconds between the slides of two items.</summary>
    public float delayTime = 0.05f;

    private bool _isLeaving;

    public override void OnEnable() => StartRoutine(Fit());

    public void MoveIn(float duration, Func<float, float> ease) => StartRoutine(Enter(duration, ease));

    public void MoveOut(float duration, Func<float, float> ease)
    {
        if (_isLeaving) return;
        _isLeaving = true;
        Node.Need<UiGroup>().TakesTouches = false;
        StartRoutine(Leave(duration, ease));
    }

    private IEnumerator Enter(float duration, Func<float, float> ease)
    {
        canvasCtrl.ToggleOnOff(false);
        yield return Wait.Seconds(SlideDelay);
        canvasCtrl.ToggleOnOff(true);
        InAppSurveyEventTracking.LogQuestion(_surveyId, questionId, Node.SiblingIndex);
        Slide(Screen.Width, 0, duration, ease);
    }

    private IEnumerator Leave(float duration, Func<float, float> ease)
    {
        yield return Wait.Seconds(SlideDelay);
        Slide(0, -Screen.Width, duration, ease);
        yield return Wait.Seconds(delayTime * moveItems.Count + duration + 0.05);
        Node.Active = false;
    }

    private void Slide(float from, float to, float duration, Func<float, float> ease)
    {
        foreach (var (index, item) in moveItems.Index())
        {
            Tween.Kill(item, complete: true);
            var place = item.Rect!.AnchoredPosition;
            var across = Vector2.UnitX / item.Parent!.WorldScale.X;
            item.Rect.AnchoredPosition = place + from * across;
            item.SlideTo(place + to * across, duration).Ease(ease).Delay(index * delayTime);
        }
    }

    private IEnumerator Fit()
    {
        yield return Wait.EndOfFrame;
        var area = pivotAnswers_1Column.Active ? pivotAnswers_1Column : pivotMiniQuestion.Active ? pivotMiniQuestion : pivotAnswers_2Column;
        Layout.Now(area);
        var height = Node.Rect!.Height;
        var room = RoomShare * height;
        var content = area.Rect!.Height * mainRect.Scale.Y;
        var factor = 1f;
        if (content > room + 1)
        {
            factor = Shrink(area, content / room);
            Layout.Now(area);
            content = Math.Min(room, area.Rect.Height);
            // Tiles and small questions keep their proportions, and so does a column that is still too long.
            mainRect.Scale = new Vector2(content / area.Rect.Height);
        }

        mainRect.Rect!.Height = content;
        if (content / 2 + padding <= height / 2 - top_padding) yield break;
        var margin = factor * (height / 2 - content / 2 - padding);
        titleRect.Rect!.AnchoredPosition = titleRect.Rect.AnchoredPosition with { Y = -margin };
        botRect.Rect!.AnchoredPosition = botRect.Rect.AnchoredPosition with { Y = margin };
    }

    /// <summary>Returns the factor by which the title, the bottom block and the answers of a column have shrunk.</summary>
    private float Shrink(Node area, float excess)
    {
        var factor = Math.Max(2 - excess, 0.2f);
        factor *= factor < 0.25f ? 2.75f : factor < 0.5f ? 1.5f : 1;
        titleRect.Scale = new Vector2(factor);
        botRect.Scale = new Vector2(factor);
        if (area != pivotAnswers_1Column) return factor;
        foreach (var answer in listAnswerObject) answer.ResizeRect(factor);
        area.Need<UiColumn>().Spacing *= factor;
        return factor;
    }
}
