using Starlume.Engine;

namespace Starlume;

/// <summary>The judgement display of the note-synchronised engine. A status is 0 (normal), 1 (bad), 2 (good) or 3 (perfect).</summary>
public sealed class PerfectControl : Component
{
    /// <summary>Used in turn, so that one can fade while the next appears.</summary>
    public List<PerfectEffect> lstPerfect = [];

    private int _count;
    private bool _needShow = true;

    public event Action<int>? onShowStatus;

    /// <summary>A display that is called while it is hidden stays silent from then on.</summary>
    public void ShowStatus(int status)
    {
        _needShow &= Node.ActiveInHierarchy;
        if (!_needShow) return;
        onShowStatus?.Invoke(status);
        lstPerfect[_count].Show(status is >= PerfectEffect.Normal and < PerfectEffect.Perfect ? status : PerfectEffect.Perfect);
        _count = (_count + 1) % lstPerfect.Count;
    }
}

/// <summary>Flashes the picture of a judgement.</summary>
public class PerfectEffect : Component
{
    internal const int Normal = 0, Bad = 1, Good = 2, Perfect = 3;

    /// <summary>Has the clip "Show".</summary>
    public ClipPlayer animator = null!;
    public SpriteRenderer spriteImage = null!;

    /// <summary>By status.</summary>
    public List<Sprite> lstSprite = [];

    /// <summary>Says it in words, too; their keys and colours by status.</summary>
    public UiText? word;
    public string[] wordKeys = [];
    public Color[] wordColors = [];

    public void ShowNormal() => Show(Normal);
    public void ShowBad() => Show(Bad);
    public void ShowGood() => Show(Good);
    public void ShowPerfect() => Show(Perfect);

    internal void Show(int status)
    {
        spriteImage.Sprite = lstSprite[status];
        if (word.Alive()) (word.Key, word.Color) = (wordKeys[status], wordColors[status]);
        if (status != Normal) animator.Play("Show");
    }
}
