using System.Collections;
using System.Numerics;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The overlay that introduces playlists on the home screen, and the preferences of all playlist hints.</summary>
public sealed class PlaylistTutorial : Component
{
    public const string PREF_NAME_CACHE_DAYDIFF = "playlistDaydiff";
    public const string PREF_NAME_USER_STEP = "playlistTutorialUserStep";
    public const string PREF_NAME_USER_COMPLETE_ADD_PLAYLIST = "playlistTutorialAdd";
    public const string PREF_USER_COMPLETE_SELECT_PLAYLIST = "playlistTutorialSelect";
    public const string PREF_USER_COMPLETE_SAVE_PLAYLIST = "playlistTutorialSave";
    public const string PREF_USER_COMPLETE_PLAY_PLAYLIST = "playlistTutorialPlay";
    public const string PREF_USER_COMPLETE_SHUFFLE_PLAYLIST = "playlistTutorialShuffle";
    private const float StepDelay = 0.5f;

    private static PlaylistTutorial? _instance;

    /// <summary>Active, and so opaque and in the way of touches, only while a hint is shown.</summary>
    public UiGroup canvasGroup = null!;
    public Node highlight = null!;
    public Node messagePopup0 = null!;
    public Node messagePopup1 = null!;
    public Node messagePopupAddToPlaylist = null!;

    private Node? _textBox;

    /// <summary>The overlay was dismissed; the argument is the user step.</summary>
    public event Action<int>? OnTutorialOff;

    public static PlaylistTutorial Instance => _instance.IfAlive() ?? Template.Find("Playlists/Tutorial").Build<PlaylistTutorial>();

    public int UserStep
    {
        get => Prefs.GetInt(PREF_NAME_USER_STEP);
        set
        {
            Prefs.SetInt(PREF_NAME_USER_STEP, value);
            Prefs.Save();
        }
    }

    public override void OnCreate()
    {
        if (_instance.Alive())
        {
            Node.Destroy();
            return;
        }

        _instance = this;
        Node.Keep();
        this.Listen(MessageBusType.OnChangeScene, () => canvasGroup.Node.Active = false, Until.Destroyed);
    }

    public void ResetUserStep() => UserStep = 0;

    /// <summary>Points at a card's add button, once: at the first call on a later day than the very first call.</summary>
    public void TutorialAddToPlaylist(Node button)
    {
        if (Prefs.Has(PREF_NAME_USER_COMPLETE_ADD_PLAYLIST) || !OnboardingManager.Instance.CanShowOnboarding) return;
        var today = PlayerDataService.Instance.install_day_0h;
        if (!Prefs.Has(PREF_NAME_CACHE_DAYDIFF))
        {
            Prefs.SetInt(PREF_NAME_CACHE_DAYDIFF, today);
            Prefs.Save();
        }

        if (Prefs.GetInt(PREF_NAME_CACHE_DAYDIFF, -1) >= today) return;
        AnalyticsHelper.LogNormal("add_song_playlist_popup_shown");
        PlaylistHint.TakeFirstTime(PREF_NAME_USER_COMPLETE_ADD_PLAYLIST);
        Show(button, new Vector2(50), messagePopupAddToPlaylist, isAbove: false);
    }

    /// <summary>Shows nothing: the home introduces the discovery tab itself.</summary>
    public void Step0(Node button) { }

    /// <summary>Shows nothing: the discovery page has a hint of its own.</summary>
    public void Step1(Node row, Node list) { }

    public IEnumerator C_Step0(Node button) => Step(1, button, messagePopup0, isAbove: true, "tutorial_playlist_popup_shown");

    public IEnumerator C_Step1(Node row) => Step(2, row, messagePopup1, isAbove: false, "gift_playlist_popup_shown");

    [Bindable]
    public void FadeScreen_OnClick()
    {
        canvasGroup.Node.Active = false;
        _textBox.IfAlive()?.Active = false;
        OnTutorialOff?.Invoke(UserStep);
    }

    /// <summary>The middle of a rectangle, measured from the middle of the overlay. All canvases share the screen's units.</summary>
    public Vector2 TransformToLocalPointInRectangle(Node rect) => rect.ScreenBounds().Center - Screen.Size / 2;

    private IEnumerator Step(int step, Node target, Node box, bool isAbove, string shownEvent)
    {
        do
            yield return Wait.Seconds(StepDelay);
        while (!BaseViewController.IsViewEmpty());
        if (!target.Alive()) yield break;
        UserStep = step;
        Show(target, target.ScreenBounds().Size, box, isAbove);
        AnalyticsHelper.LogNormal(shownEvent);
    }

    private void Show(Node target, Vector2 size, Node box, bool isAbove)
    {
        canvasGroup.Node.Active = true;
        highlight.Rect!.Size = size;
        highlight.Rect.AnchoredPosition = TransformToLocalPointInRectangle(target);
        _textBox.IfAlive()?.Active = false;
        _textBox = box;
        box.Active = true;
        Layout.Now(box);
        PlaylistHint.Place(box, highlight, isAbove);
        box.PopIn();
    }
}
