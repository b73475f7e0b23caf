/*
 * Plays a timed greeting each time the node is enabled and then hides the node. OnCreate picks the
 * text and the picture; Greet swings the animated node, waits, starts the fade, announces the end
 * and records that the greeting was shown.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A short greeting over a host screen. It announces <see cref="MessageBusType.DoneWelcomeInappSurvey"/> as it fades.</summary>
public sealed class WelcomeSurvey : Component
{
    public UiGroup bgCanvas = null!;
    public Node background = null!;
    public Node anim = null!;
    public UiText text = null!;
    public UiImage cover = null!;
    public bool useBackground = true;

    /// <summary>In seconds.</summary>
    public float transTime = 1;

    public override void OnCreate()
    {
        background.Active = useBackground;
        anim.Scale = new Vector2(0.55f * GlobalService.Instance.GetScaleOptimizedForPortrait());
        var catalogue = ABTestManager.Instance.ABTestKWR;
        var greeting = PlayerDataService.Instance.isTutorialDone ? "SURVEY_DEMO_WELCOME_BACK_01" : "SURVEY_DEMO_WELCOME_GENERAL_SHORT_02";
        // The test's own text wins only if the test is on and the text isn't empty.
        text.ShowKey(catalogue is { enable: true, localizeIntro: { Length: > 0 } key } ? key : greeting);
        cover.Sprite = BuiltIn.Need<Sprite>(catalogue.enable ? "demographic_intro2" : "demographic_intro1");
    }

    public override void OnEnable() => StartRoutine(Greet());

    private IEnumerator Greet()
    {
        bgCanvas.Alpha = 1;
        anim.Angle = -8;
        // Three swings of 1.5 transTime take 4.5, as much as the wait of 3.5 and the fade of 1
        // below, so the motion lasts until the node is hidden.
        anim.TurnTo(8, 1.5f * transTime).Ease(Ease.InOutSine).Loop(3, yoyo: true);
        yield return Wait.EndOfFrame;
        yield return Wait.Seconds(3.5 * transTime);
        Tween.Between(bgCanvas, 1, 0, transTime, alpha => bgCanvas.Alpha = alpha);
        MessageBus.Annouce(new Message(MessageBusType.DoneWelcomeInappSurvey));
        Prefs.SetInt(InAppSurvey.SHOWN_WELCOME, 1);
        yield return Wait.Seconds(transTime);
        Node.Active = false;
    }
}
