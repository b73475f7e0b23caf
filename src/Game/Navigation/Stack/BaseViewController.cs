using Starlume;
using Starlume.Engine;

namespace Zelltone.Playlist.UI;

public interface IAnimationHandler
{
    void OnAnimationStarted(bool isMoveIn);
    void OnAnimationEnded(bool isMoveIn);
}

/// <summary>Base of the views of a <see cref="StackViewController"/>.</summary>
public abstract class BaseViewController : Component, IAnimationHandler
{
    public UiImage? header;
    public UiImage? background;

    private bool _isInitializing;

    /// <summary>The view is gone.</summary>
    public event Action? OnClosed;

    public Dictionary<string, object> Options { get; private set; } = [];

    /// <summary>False while another view covers it, and from the start of its slide out.</summary>
    public bool IsOnTop => !IsDestroyed && StackViewController.Instance?.Peek() == this;

    /// <summary>It went back before it was on the stack, so it is never shown.</summary>
    internal bool HasRefused { get; private set; }

    /// <summary>The view's name in <see cref="ScenePopupTracking"/>.</summary>
    protected internal virtual string TrackedName => Node.Name;

    public override void OnCreate() => Node.Find("TitleBar/Back")?.Get<UiButton>()?.Click.Add(Back);

    public void Initialize(Dictionary<string, object> options)
    {
        ScenePopupTracking.StoreCurrentPopup(TrackedName);
        Options = options;
        if (PartyListener.CurrentMainMenuFeature is { } feature)
        {
            LoadPicture(background, feature.backgroundUrl);
            LoadPicture(header, feature.headerImageURL);
        }

        _isInitializing = true;
        OnInitialized();
        _isInitializing = false;
    }

    public static bool IsViewEmpty() => StackViewController.Instance?.IsEmpty() ?? true;

    public virtual void Back()
    {
        if (_isInitializing)
        {
            ScenePopupTracking.RemoveCurrentPopup(TrackedName);
            HasRefused = true;
        }
        else if (IsOnTop)
        {
            // A second click during the slide out must not close the view below.
            StackViewController.Instance?.Pop();
        }
    }

    public abstract void OnInitialized();
    public virtual void OnAnimationEnded(bool isMoveIn) { }
    public virtual void OnAnimationStarted(bool isMoveIn) { }

    public override void OnDestroy() => OnClosed?.Invoke();

    private static void LoadPicture(UiImage? image, string? url)
    {
        if (!image.Alive() || !PartyListener.IsDataCached(url)) return;
        var view = PictureView.On(image);
        view.defaultSprite ??= image.Sprite;
        view.Show(url);
    }
}
