using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The backdrop of one game of the older engine. It changes with the stars, may react to what is played and to the speed, and
/// may bring its own looks for the notes.
/// </summary>
public class ActionPhaseBGMainGameController : Component, INoteTheme
{
    /// <summary>The picture of the perfect line; the board takes it over.</summary>
    public Node perfectImg = null!;

    /// <summary>Templates of the theme's own notes.</summary>
    public List<NoteBase> notes = [];

    /// <summary>The start tile while the theme's own notes are chosen.</summary>
    public Sprite? noteStart;
    public Node? bgMain;

    /// <summary>Faded in over the backdrop at the end of a trial.</summary>
    public SpriteRenderer? bgBlur;

    /// <summary>Seconds in which the blurred backdrop fades in.</summary>
    public float fadeOutDuration = 1.5f;

    /// <summary>The theme's template for a kind of note, if it has one.</summary>
    public virtual T? GetNoteStyle<T>() where T : NoteBase => notes.OfType<T>().FirstOrDefault();

    public bool isHaveStyleNote() => notes.Count > 1;

    public override void OnEnable()
    {
        if (bgBlur.Alive()) bgBlur.Enabled = false;
        this.Listen(MessageBusType.ActionPhaseBG, OnChangeActionPhase);
    }

    public override void OnDestroy()
    {
        if (StarlumeGameplayData.Instance.currentThemes == this) StarlumeGameplayData.Instance.currentThemes = null;
    }

    /// <summary>Makes the scene as large as what the camera shows, whatever the backdrop's own size.</summary>
    public virtual void Fit(Camera view)
    {
        foreach (var scene in Node.AllInChildren<ScaleToFill>(includeInactive: true))
        {
            scene.mainCam = view;
            scene.SetupDefaultSize();
            scene.Scale();
        }
    }

    /// <summary>The message holds the stars and crowns reached, 0 to 6.</summary>
    protected virtual void OnChangeActionPhase(Message message)
    {
        if (message.data is int phase) OnPhase(phase);
    }

    protected virtual void OnPhase(int phase) { }

    public virtual void OnChangeCameraSpeed(float speed) { }

    /// <param name="endRoundMidi">The last note of the song has been played.</param>
    public virtual void NoteTouched(bool touchOn, bool endRoundMidi) { }

    /// <param name="wPos">On the screen for a short note, in the view (0 to 1) for a long one.</param>
    public virtual void NoteTouched(Vector2 wPos, int tileIndex, bool isLongNote) { }

    public virtual void NoteTouched(Node target, int tileIndex, bool isLongNote) { }

    public virtual void NoteEnded(int tileIndex) { }

    /// <summary>Blurs the backdrop, then calls back.</summary>
    public virtual void EffectShowBlurBG(Action? completedShowBlurBG) => Blur(bgBlur.Alive() ? [bgBlur] : [], completedShowBlurBG);

    /// <summary>Calls back once, when all pictures are there; at once when there are none.</summary>
    protected void Blur(ReadOnlySpan<SpriteRenderer> pictures, Action? onDone)
    {
        if (pictures.Length == 0)
        {
            onDone?.Invoke();
            return;
        }

        perfectImg.SetParent(Node, keepWorldPlace: true);
        Tween? last = null;
        foreach (var picture in pictures)
        {
            picture.Enabled = true;
            last = picture.FadeTo(1, fadeOutDuration);
        }

        last!.OnDone(() =>
        {
            if (bgMain.Alive()) bgMain.Active = false;
            onDone?.Invoke();
        });
    }
}
