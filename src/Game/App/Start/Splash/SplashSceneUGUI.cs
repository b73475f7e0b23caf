/*
 * Keeps the splash on the screen until the first screen is ready behind it. OnCreate registers the
 * instance and its listeners, OnEnableFS starts the animations, and the message, retry and
 * progress methods switch between the loading bar and a message. No call tells the splash to leave
 * after a normal start: once the routing methods have opened another scene, OnFrame notices the
 * change, waits for that scene to be active, then fades and destroys the node. The bar has no
 * state of its own and shows GameInitializer.dataProgress as it stands at each refresh.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The screen behind which the start-up chain runs: a loading bar, or a message with a retry button. It stays on top while the
/// first screen loads, and then fades away.
/// </summary>
public partial class SplashSceneUGUI : SSController
{
    private const int AboveTheCover = 96;
    private const float FadeSeconds = 0.25f;

    public UiText lbMessage = null!;
    public Node retryButton = null!;
    public UiText lbPercent = null!;
    public Node lbLoadingText = null!;
    public UiImage sliderProgress = null!;
    public UiCanvas canvasLayer = null!;
    public Node snowParticle = null!;
    public Node hatObj = null!;

    /// <summary>Covers the animated background with a live event's art.</summary>
    public UiImage loadingBg = null!;

    /// <summary>Hidden until the language has been chosen.</summary>
    public List<Node> arrObjectHideDefault = [];

    public ClipPlayer animSplashScreen = null!;
    public ClipPlayer animSplashScreen2 = null!;

    /// <summary>
    /// Set once and not reset: the node lives on during the fade, and OnFrame would otherwise
    /// collect garbage and start a new fade on each of those frames.
    /// </summary>
    private bool _isLeaving;

    /// <summary>The splash, while it exists.</summary>
    public static SplashSceneUGUI? me { get; private set; }

    /// <summary>The first screen, while it is loaded behind the splash.</summary>
    public string sceneNameUsing { get; private set; } = "";

    private static bool IsLanguageChosen => Prefs.GetInt(GameConsts.LanguageChosenKey) == 1;

    public override void OnCreate()
    {
        Node.Keep();
        base.OnCreate();
        me = this;
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        SSApplication.ProgressiveLoad += FollowScene;
        // The event belongs to SSApplication, which outlives this node, so without the removal it
        // would go on calling a destroyed splash.
        UntilDestroyed(() => SSApplication.ProgressiveLoad -= FollowScene);
        LoadEventArt();
    }

    public override void OnEnableFS()
    {
        base.OnEnableFS();
        snowParticle.Active = ConfigManager.Instance.configsFrb.showXmasSnow2;
        hatObj.Active = ConfigManager.Instance.configsFrb.showXmasHat2;
        SmoothSwichScene.Instance.OffBG();
        animSplashScreen.Play("SL3_KPOP_UI_Loanding_Background_Effect");
        animSplashScreen2.Play("KPOP_UI_Loading_Screen_New");
        Localization.Changed += OnLocalize;
        // Paired with each enabling; otherwise a splash that is disabled and enabled again would
        // handle one language change twice.
        UntilDisabled(() => Localization.Changed -= OnLocalize);
    }

    public override void OnFrame()
    {
        var current = SceneManager.Instance.CurrentScene;
        if (_isLeaving || !GameInitializer.accessGame || current == Scenes.SplashScreen) return;
        // Repeated while waiting, since a route such as SplashScreenController's opens a screen
        // without raising the canvas itself.
        canvasLayer.Depth = AboveTheCover;
        // The current scene can change before its screen is there, and a fade begun then would
        // uncover nothing finished.
        if (SSSceneManager.Instance is not { HasArrived: true } stacks || !stacks.IsSceneActive(current.GetName())) return;
        _isLeaving = true;
        // Now, under the splash, rather than while the player scrolls for the first time.
        Garbage.CollectAndRelease();
        // The cover goes at once, while the splash still hides it; the fade then reveals the
        // screen and not the cover.
        SmoothSwichScene.Instance.Hide(0);
        Fade(0, FadeSeconds).OnDone(Node.Destroy);
    }

    public override void OnKeyBack()
    {
        // Back quits only while the retry button is offered; during ordinary loading it does
        // nothing here.
        if (IsManagerFree && retryButton.Active) SceneManager.Instance.QuitGame();
    }

    public virtual void Initialize()
    {
        HideMessage();
        HideRetryButton();
        foreach (var node in arrObjectHideDefault) node.Active = IsLanguageChosen;
    }

    public void ShowLoading() => SetLoadingVisible(true);

    public void HideLoading() => SetLoadingVisible(false);

    /// <summary>The message takes the place of the loading bar.</summary>
    public virtual void ShowMessage(string text)
    {
        lbMessage.Text = text;
        lbMessage.Node.Active = true;
        HideLoading();
    }

    /// <summary>
    /// Does not bring back the bar that ShowMessage hid; that takes a call to ShowLoading.
    /// </summary>
    public virtual void HideMessage() => lbMessage.Node.Active = false;

    public virtual void ShowRetryButton() => retryButton.Active = true;

    public virtual void HideRetryButton() => retryButton.Active = false;

    public void CalculateLoadingProgress()
    {
        // Progress outside 0 to 1 is cut off: 1.2 fills the bar and reads "100%", while 0.426
        // fills 0.426 of it and reads "43%".
        var progress = Math.Clamp(GameInitializer.dataProgress, 0, 1);
        sliderProgress.FillAmount = progress;
        LogV2.Log(LogV2Type.LOG_CONFIG, "Loading Percent: " + progress, verbose: true);
        lbPercent.Text = MathF.Round(progress * 100).ToString(CultureInfo.InvariantCulture) + "%";
    }

    public void OnLocalize()
    {
        if (!IsLanguageChosen) return;
        foreach (var node in arrObjectHideDefault) node.Active = true;
    }

    public void OnProductPurchased(Message message) => MessageBus.Annouce(new Message(MessageBusType.SplashSceneClose));

    protected Tween Fade(float alpha, float seconds)
    {
        var group = canvasLayer.Node.GetOrAdd<UiGroup>();
        return Tween.To(group, () => group.Alpha, value => group.Alpha = value, alpha, seconds);
    }

    private void FollowScene(string sceneName)
    {
        sceneNameUsing = sceneName;
        CalculateLoadingProgress();
    }

    private void SetLoadingVisible(bool isVisible)
    {
        // Switches the parent, so that whatever surrounds the fill goes with it; the fill must
        // therefore have a parent node.
        sliderProgress.Node.Parent!.Active = isVisible;
        lbLoadingText.Active = isVisible;
        lbPercent.Node.Active = isVisible;
    }

    private void LoadEventArt()
    {
        var start = Clock.RealTime;
        if (Prefs.GetString(PartyListener.LoadingKey) is var url && PartyListener.IsDataCached(url))
            PictureRequest.Start(url, picture => ShowEventArt(picture, start));
        // The picture itself is dropped here; the request is made only for its effect on later
        // use.
        if (Prefs.GetString(PartyListener.IndicatorKey) is var indicator && PartyListener.IsDataCached(indicator))
            PictureRequest.Start(indicator, static _ => { });
    }

    private void ShowEventArt(Sprite? picture, double start)
    {
        if (!picture.Alive()) return;
        LogV2.Log($"kesso download: {Clock.RealTime - start}");
        // The picture may arrive after the splash has been destroyed, so the target is checked as
        // well as the picture.
        if (loadingBg.Alive())
        {
            loadingBg.Sprite = picture;
            loadingBg.Node.Active = true;
        }

        LogV2.Log($"kesso set sprite: {Clock.RealTime - start}");
    }
}
