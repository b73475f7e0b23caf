/*
 * Shows one question at a time and moves between questions with a fade. TurnTo starts Transition,
 * which sets pageIdx, fades out, lets ShowPage load the question with its stored answer, and fades
 * in again. The change handlers lead to OnAnswerChanged, which uses ReadAnswer to decide whether
 * the send button works. ReadAnswer takes the chosen options from the node names that ShowPage
 * gives the toggles.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The controls of one question, and the way from page to page.</summary>
public sealed partial class SurveyPaymentPopup
{
    /// <summary>In seconds.</summary>
    public const float ANIM_TIME = 0.35f;

    /// <summary>A longer list of options scrolls.</summary>
    private const float TallestList = 410;

    public UiGroup group = null!;
    public Node bg = null!;
    public UiText contentTxt = null!;
    public UiText pageTxt = null!;
    public UiScroll optionRect = null!;
    public UiToggleGroup optionGroup = null!;

    /// <summary>The template gives the first; the others are copies of it.</summary>
    public List<UiToggle> toggles = [];

    public UiToggle other = null!;

    /// <summary>The text of the other choice.</summary>
    public UiInput input = null!;

    /// <summary>The free text.</summary>
    public UiInput inputAnswer = null!;

    [Bindable] public void OnChangeToggle() => OnAnswerChanged();
    [Bindable] public void OnChangeOtherToggle() => OnAnswerChanged();
    [Bindable] public void OnEditInput() => OnAnswerChanged();
    [Bindable] public void OnEditInputAnswer() => OnAnswerChanged();

    private void OnAnswerChanged()
    {
        input.Interactable = other.IsOn;
        input.Node.Need<UiGroup>().Alpha = other.IsOn ? 1 : other.DisabledAlpha;
        // A ticked other choice without text counts as no answer, unless an option is ticked as
        // well.
        buttonSend.Interactable = Question.optional || ReadAnswer() != ("", "");
    }

    /// <summary>
    /// Joins the names of the ticked toggles, such as "a_c". ShowPage splits the result at "_"
    /// again, so an option key must not contain that character.
    /// </summary>
    private (string Choice, string Text) ReadAnswer() => Question.choiceType == CHOICE_TEXT
        ? ("", inputAnswer.Text)
        : (string.Join('_', toggles.Where(toggle => toggle.IsOn).Select(toggle => toggle.Name)), other.IsOn ? input.Text : "");

    private void TurnTo(int page) => StartRoutine(Transition(page));

    private IEnumerator Transition(int page)
    {
        // OnSend, OnBackClick and OnClose do nothing while this is set, so they can't start a
        // second transition or close the popup half-way.
        isAnimating = true;
        group.TakesTouches = false;
        pageIdx = page;
        yield return Fade(1, 0);
        // The sheet glides to its new height instead of jumping.
        bg.Need<UiFit>().Height = false;
        ShowPage();
        // Measured after ShowPage, with the new content in place. The glide lasts as long as the
        // fade, after which the automatic height takes over again.
        bg.SizeTo(bg.Rect!.Size with { Y = Layout.Measure(bg, bg.Rect.Width).Y }, ANIM_TIME).Ease(Ease.OutQuad).RealTime();
        yield return Fade(0, 1);
        bg.Need<UiFit>().Height = true;
        group.TakesTouches = true;
        isAnimating = false;
        if (inputAnswer.Node.Active) inputAnswer.Focus();
    }

    private Tween Fade(float from, float to) => Tween.Between(group, from, to, ANIM_TIME, alpha => group.Alpha = alpha).RealTime();

    /// <summary>Sets up the current question, with the answer that it already has.</summary>
    private void ShowPage()
    {
        var (choice, text) = pageIdx < _answers.Count ? _answers[pageIdx] : ("", "");
        var isFree = Question.choiceType == CHOICE_TEXT;
        var hasOther = !isFree && Question.otherAnswer;
        introTxt.Node.Active = false;
        pageTxt.Node.Active = true;
        pageTxt.Text = $"{pageIdx + 1}/{_questions.Count}";
        contentTxt.Node.Active = true;
        contentTxt.ShowKey(Question.content);
        buttonBack.Node.Active = pageIdx > 0;
        buttonTxt.SetKey(pageIdx + 1 < _questions.Count ? LOC_NEXT : LOC_SEND);
        inputAnswer.Node.Active = isFree;
        inputAnswer.SetWithoutNotify(isFree ? text : "");
        input.Node.Active = hasOther;
        input.SetWithoutNotify(hasOther ? text : "");

        var options = isFree ? [] : (Question.options ?? "").Split(ConfigSurveyPayment.COMMA);
        var chosen = choice.Split('_', StringSplitOptions.RemoveEmptyEntries);
        while (toggles.Count < options.Length) toggles.Add(toggles[0].Node.Copy(optionGroup.Node).Need<UiToggle>());
        // Toggles are reused: with 5 toggles and 3 options, the last two get no key and are hidden
        // and switched off, so ReadAnswer skips them.
        foreach (var (index, toggle) in toggles.Index())
        {
            var key = options.ElementAtOrDefault(index);
            SetUpToggle(toggle, key != null, chosen.Contains(key));
            if (key == null) continue;
            toggle.Node.Name = key;
            toggle.Node.GetInChildren<UiText>(includeInactive: true)!.ShowKey(key);
        }

        SetUpToggle(other, hasOther, hasOther && text.Length > 0);
        other.Node.SiblingIndex = toggles.Count;
        optionRect.Node.Active = !isFree;
        // Must follow the set-up of the toggles, as the measured height depends on which are
        // shown: 600 is cut to 410, while 250 stays.
        optionRect.Node.Rect!.Height = Math.Min(TallestList, Layout.Measure(optionGroup.Node).Y);
        optionRect.Content.Rect!.AnchoredPosition = default;
        // The values above were set without notifying, so the send button and the text field have
        // to be refreshed here.
        OnAnswerChanged();
    }

    private void SetUpToggle(UiToggle toggle, bool isShown, bool isOn)
    {
        // The state is set while the toggle is outside the group, so the group can't act on a
        // half-loaded page. Only CHOICE_ONE joins it again; with another type several options may
        // be on.
        toggle.Group = null;
        toggle.SetWithoutNotify(isOn);
        toggle.Node.Active = isShown;
        toggle.Group = isShown && Question.choiceType == CHOICE_ONE ? optionGroup : null;
    }
}
