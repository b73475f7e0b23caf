using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The background follows the mood of the song.</summary>
public partial class ThemeController
{
    /// <summary>Name of the picture that shows the mood, below <see cref="scale"/>.</summary>
    private const string BG_MAIN = "bgMain";
    private const float FadeSeconds = 0.7f;

    /// <summary>Seconds from the mood to the picture.</summary>
    private const float timeChangeBg = 0.1f;

    /// <summary>Which background each mood has.</summary>
    public int[] mapIndexForBg = [0, 0, 1, 2, 3];

    public Sprite[] moodChangeBgs = [];

    private SpriteRenderer? bgSprite;

    /// <summary>Shows the picture that is leaving, below the one that fades in.</summary>
    private SpriteRenderer? previousSpriteRenderer;

    /// <summary>Changes the background to that of a mood, 0 to 4.</summary>
    protected virtual void ChangeBgMainSprite(int mood)
    {
        var index = mapIndexForBg[Math.Clamp(mood, 0, mapIndexForBg.Length - 1)];
        if (index >= moodChangeBgs.Length) return;
        if (bgSprite.Alive() && bgSprite.Sprite != moodChangeBgs[index]) FadeTo(bgSprite, previousSpriteRenderer!, moodChangeBgs[index]);
        GlobalService.Instance.bgIdxMoodChange = index;
        MessageBus.Annouce(new Message(MessageBusType.ChangeTile));
    }

    private void PrepareBackground()
    {
        bgSprite = scale?.Node.Find(BG_MAIN)?.Get<SpriteRenderer>();
        if (!bgSprite.Alive()) return;
        previousSpriteRenderer = bgSprite.Node.Copy(bgSprite.Node.Parent, static copy => copy.Name = "PreviousSprite").Need<SpriteRenderer>(
            );
        previousSpriteRenderer.SortingOrder = bgSprite.SortingOrder - 1;
        previousSpriteRenderer.Enabled = false;
    }

    private void OnMoodChange(Message message)
    {
        if (message.data is int mood) StartRoutine(ChangeMood(mood));
    }

    private IEnumerator ChangeMood(int mood)
    {
        yield return Wait.Seconds(timeChangeBg);
        ChangeBgMainSprite(mood);
    }

    private static void FadeTo(SpriteRenderer front, SpriteRenderer back, Sprite picture)
    {
        (back.Sprite, back.Color, back.Enabled) = (front.Sprite, front.Color.WithAlpha(1), true);
        (front.Sprite, front.Alpha) = (picture, 0);
        Tween.Kill(front);
        front.FadeTo(1, FadeSeconds).RealTime().OnDone(() => back.Enabled = false);
    }
}
