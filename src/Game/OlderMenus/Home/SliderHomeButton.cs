using Starlume.Engine;

namespace Starlume;

/// <summary>Offers several ways to play in turn. A bar shows how long the present one stays.</summary>
public sealed class SliderHomeButton : Component
{
    public const string TestKey = "CACHE_AB_TEST_BTNPLAYHOME";

    private const float FadeSeconds = 0.35f;

    /// <summary>The buttons, and in the same order what belongs to each and its bar.</summary>
    public List<UiGroup> objActive = [];
    public List<Node> objSwich = [];
    public List<UiImage> objslider = [];

    public Node groupSwich = null!;

    /// <summary>Seconds in which a bar runs out.</summary>
    public float timeWaiting = 8;

    public int currentIndexObj { get; private set; }

    public override void OnEnable()
    {
        groupSwich.Active = ConfigManager.Instance.configs.enableSwichPlayBtnHome && Prefs.GetInt(TestKey, -1) == 1;
        if (!groupSwich.Active) return;
        UntilDisabled(() => Tween.Kill(this));
        currentIndexObj = Rand.Range(0, objActive.Count);
        foreach (var button in objActive) button.Alpha = 0;
        objActive[currentIndexObj].Alpha = 1;
        Show();
    }

    private void Show()
    {
        foreach (var (index, button) in objActive.Index())
        {
            var isCurrent = index == currentIndexObj;
            button.TakesTouches = isCurrent;
            objSwich[index].Active = isCurrent;
            Tween.To(button, () => button.Alpha, alpha => button.Alpha = alpha, isCurrent ? 1 : 0, FadeSeconds);
        }

        // The empty bar stays for a moment.
        var bar = objslider[currentIndexObj];
        Tween.Between(this, 1, 0, timeWaiting, share => bar.FillAmount = share);
        Tween.Call(this, timeWaiting * 31 / 30, () =>
        {
            currentIndexObj = (currentIndexObj + 1) % objActive.Count;
            Show();
        });
    }
}
