/*
 * Shows one message at a time in a single text box that is built on first use and kept across
 * scenes. ShowText places the box, sets the text and starts the fades; a newer message replaces
 * the one on show instead of waiting.
 */
using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone.Playlist.UI;

/// <summary>A short line that comes up, stays a moment and goes.</summary>
public sealed class ToastMessage : Component
{
    private static ToastMessage? _instance;
    public float FADE_TIME = 1;
    public float REMAIN_TIME = 3;
    public UiGroup canvasGroup = null!;
    public UiText text = null!;
    public Node textboxRectTransform = null!;
    public Vector2 bottomPos = new(0, 150);
    public Vector2 topPos = new(0, -12);

    /// <summary>The toast, made from its template on first use.</summary>
    public static ToastMessage Instance => _instance.IfAlive() ?? Template.Find("Ui/Toast").Build<ToastMessage>();

    public override void OnCreate()
    {
        if (_instance.Alive())
        {
            Node.Destroy();
            return;
        }

        _instance = this;
        Node.Keep();
        canvasGroup.Alpha = 0;
    }

    public void ShowText(string message, float percent = 1) => ShowText(message, showInCenter: false, percent);

    public void ShowText(string message, bool showInCenter, float percent)
    {
        var rect = textboxRectTransform.MakeRect();
        // In a song everything below the top belongs to the tiles.
        var (height, position) = GlobalService.Instance.isGamePlay ? (1, topPos) : showInCenter ? (0.5f, Vector2.Zero) : (0, bottomPos);
        // Anchor and pivot share the height, so the box's own edge meets the parent's: at 1 its
        // top hangs 12 units below the top, at 0 its bottom stands 150 above the bottom.
        rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f, height);
        rect.Pivot = new Vector2(0.5f, height);
        rect.AnchoredPosition = position;
        text.Text = message;
        Layout.Now(textboxRectTransform);
        Tween.Kill(this);
        // Tied to this component so that the Kill above finds it. A percent of 0.5 gives 0.5 + 1.5
        // + 0.5 = 2.5 seconds instead of 5.
        new TweenSequence(this)
            .Append(Fade(1, FADE_TIME * percent))
            .Interval(REMAIN_TIME * percent)
            .Append(Fade(0, FADE_TIME * percent));
    }

    private Tween Fade(float alpha, float seconds) =>
        Tween.To(canvasGroup, () => canvasGroup.Alpha, value => canvasGroup.Alpha = value, alpha, seconds);
}
