/*
 * Draws one selectable survey answer in either of two looks and reports taps to the page that owns
 * it. SetUp must come first: it stores the record and the callback and shows the nodes of the
 * chosen style. A tap flips the state through SetSelectedState, which recolours or animates, and
 * then calls the page back; the page may in turn call SelectAmong to unselect the rest.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>One answer of a survey page: a text button (style 0) or a picture tile with a vote mark (style 1).</summary>
public sealed class InAppSurveyAnswer : Component
{
    /// <summary>Slides, while the page's layout places the answer's own node.</summary>
    public Node body = null!;

    public UiText txtContent = null!;
    public UiImage bgButton_0 = null!;
    public Color normalTextColor;
    public Color selectedTextColor;
    public Color normalBtnColor;
    public Color selectedBtnColor;

    public Node goStyle_1 = null!;
    public UiText txtContent_1 = null!;
    public UiImage bgButton_1 = null!;
    public UiImage whiteImg = null!;
    public UiImage voteImage = null!;
    public UiImage voteImageSelected = null!;

    /// <summary>The rim of a selected tile.</summary>
    public Node rim = null!;

    public Color normalColor;
    public Color selectedColor;

    /// <summary>In seconds.</summary>
    public float animTime = 0.25f;

    private Action<bool>? _nextAction;
    /// <summary>
    /// Gets the page's needContinueButton: true if the page waits for its own button instead of
    /// confirming at a tap.
    /// </summary>
    private bool _multipleSelection;

    public InAppSurveyAnswerData answerData { get; private set; } = new();
    public bool isSelected { get; private set; }

    /// <param name="nextAction">Called at every tap, with whether it selected the answer.</param>
    public void SetUp(InAppSurveyAnswerData record, Action<bool> nextAction, bool multipleSelection)
    {
        answerData = record;
        _nextAction = nextAction;
        _multipleSelection = multipleSelection;
        Node.Name = $"Answer{record.answerId}";
        bgButton_0.Node.Active = record.styleIndex == 0;
        goStyle_1.Active = record.styleIndex == 1;
        (record.styleIndex == 1 ? txtContent_1 : txtContent).ShowKey(record.localizedId, record.answerContent);
        ColorButton();
        if (record.styleIndex != 1) return;
        voteImage.Color = normalColor;
        voteImage.Node.Active = multipleSelection;
        if (record.extra.Length > 0) bgButton_1.Node.Need<LoadWebImage>().ForceUpdateImgUrl(record.extra);
        else bgButton_1.Color = ParseColor(record.hexColor);
    }

    /// <summary>
    /// A second tap on an answer that confirms at once first unselects it, but the callback then
    /// gets true and the page's SelectAmong selects it again. The sound is picked after the
    /// callback because that call may have changed isSelected.
    /// </summary>
    [Bindable]
    public void onClick()
    {
        SetSelectedState(!isSelected);
        var isVote = _multipleSelection && !answerData.haveSkipFunction;
        _nextAction?.Invoke(isSelected || !isVote);
        if (!isVote) return;
        if (isSelected) AudioEffectManager.Instance.PlayDemographicClicked();
        else AudioEffectManager.Instance.PlayDemographicUnClicked();
    }

    public void SetSelectedState(bool selected)
    {
        // An unchanged answer stops here, so SelectAmong can run over the whole list without
        // replaying the animations of answers that keep their state.
        if (isSelected == selected) return;
        isSelected = selected;
        if (answerData.styleIndex == 1) MarkTile();
        else
        {
            ColorButton();
            if (selected) Bounce(bgButton_0.Node);
        }
    }

    /// <summary>Makes this the only selected one of the answers.</summary>
    public void SelectAmong(List<InAppSurveyAnswer> answers) => answers.ForEach(answer => answer.SetSelectedState(answer == this));

    public int GetAnswerID() => answerData.answerId;

    public void ResizeRect(float factor) => Node.Rect!.Size *= factor;

    /// <summary>Takes hexadecimal digits or an HTML colour name; anything else is transparent.</summary>
    private static Color ParseColor(string text)
    {
        if (Color.TryParse(text, out var color)) return color;
        // Reached when the text did not parse as digits. The bytes of a known name are scaled to
        // the range 0 to 1: "orange" is 255, 165, 0 and becomes 1, 0.647, 0.
        var named = System.Drawing.Color.FromName(text);
        return new Color(named.R / 255f, named.G / 255f, named.B / 255f, named.A / 255f);
    }

    private void ColorButton()
    {
        bgButton_0.Color = isSelected ? selectedBtnColor : normalBtnColor;
        txtContent.Color = isSelected ? selectedTextColor : normalTextColor;
    }

    private void MarkTile()
    {
        Bounce(goStyle_1);
        Tween.Kill(whiteImg);
        // A killed flash may stop half-way, so the alpha is reset before each new one. An animTime
        // of 0.25 gives 0.0625 s up and as much down.
        whiteImg.Color = whiteImg.Color.WithAlpha(0);
        whiteImg.FadeTo(0.7f, animTime / 4).Loop(2, yoyo: true);
        var mark = voteImageSelected.Node;
        Tween.Kill(mark);
        rim.Active = isSelected;
        mark.Active = isSelected;
        voteImageSelected.Color = isSelected ? selectedColor : normalColor;
        mark.Scale = Vector2.Zero;
        if (isSelected) mark.ScaleTo(1, animTime).Ease(Ease.OutBack);
    }

    private void Bounce(Node node)
    {
        // Without the kill and the reset, a quick second tap would start from a scale left
        // half-way.
        Tween.Kill(node);
        node.Scale = Vector2.One;
        node.ScaleTo(0.935f, animTime / 2).Ease(Ease.OutBack).Loop(2, yoyo: true);
    }
}
