/*
 * Keeps an album button to one mark at a time. A count from promoteNotify sets the number first,
 * and OffNewLbl then derives the tag from that node's state and a saved preference. A press saves
 * the preference, so the tag stays off in later runs too.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The marks of an album button: the number of unplayed album songs, or "new" until the button is first pressed.</summary>
public sealed class SongPackPromoted : Component
{
    public const string CACHE_SHOW_NOTIFY_ALBUM = "CACHE_SHOW_NOTIFY_ALBUM";

    public PromoteNotify promoteNotify = null!;
    public UiText lbCount = null!;
    public Node newTagObj = null!;
    public Node notiObj = null!;

    public override void OnCreate() => notiObj.Active = false;

    public override void OnEnable()
    {
        promoteNotify.OnChanged += ChangedNotify;
        UntilDisabled(() => promoteNotify.OnChanged -= ChangedNotify);
        if (Node.GetInParents<UiButton>().IfAlive() is { } button) Listen(button.Click, OnAlbumClick);
        OffNewLbl();
    }

    public void ChangedNotify(int count)
    {
        notiObj.Active = count > 0;
        lbCount.Text = $"{count}";
        OffNewLbl();
    }

    /// <summary>
    /// A missing key reads as -1, which stands for a button not yet pressed.
    /// </summary>
    public void OffNewLbl() => newTagObj.Active = !notiObj.Active && Prefs.GetInt(CACHE_SHOW_NOTIFY_ALBUM, -1) == -1;

    public void OnAlbumClick()
    {
        Prefs.SetInt(CACHE_SHOW_NOTIFY_ALBUM, 1);
        Prefs.Save();
        OffNewLbl();
    }
}
