using Starlume.Engine;

namespace Starlume;

/// <summary>The practice note on the line. A press counts once until the note has been reset.</summary>
public sealed class noteTutorialJun2 : NoteSimple, IPressTarget
{
    public event Action? onClickNote;
    public event Action? onReset;

    public bool isTutorialClickAble { get; private set; } = true;

    public void OnPress(Press press) => Tap();

    public void Tap()
    {
        if (!isTutorialClickAble) return;
        isTutorialClickAble = false;
        AudioEffectManager.Instance.PlayTutorialTile();
        if (onClickNote == null) return;
        if (pressNoteSimple.Alive()) sprite.Sprite = pressNoteSimple;
        onClickNote();
    }

    /// <summary>From the end of the panel's comment on a tap.</summary>
    [Bindable]
    public void ResetnoteTutorial()
    {
        isTutorialClickAble = true;
        RefeshUI();
        onReset?.Invoke();
    }
}
