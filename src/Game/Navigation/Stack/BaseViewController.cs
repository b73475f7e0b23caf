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

    /// <summary>The view is gone.</summary>
    public event Action? OnClosed;

    public Dictionary<string, object> Options { get; private set; } = [];

    public override void OnCreate() => Node.Find("TitleBar/Back")?.Get<UiButton>()?.Click.Add(Back);

    public void Initialize(Dictionary<string, object> options)
    {
        ScenePopupTracking.StoreCurrentPopup(Node.Name);
        Options = options;
        if (PartyListener.CurrentMainMenuFeature is { } feature)
        {
            LoadPicture(background, feature.backgroundUrl);
            LoadPicture(header, feature.headerImageURL);
        }

        OnInitialized();
    }

    public static bool IsViewEmpty() => StackViewController.Instance?.IsEmpty() ?? true;

    public virtual void Back()
    {
        ScenePopupTracking.RemoveCurrentPopup(Node.Name);
        StackViewController.Instance?.Pop();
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
