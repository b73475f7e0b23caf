/*
 * Sends the typed song and artist as one analytics event, shows a notice of thanks and closes the
 * view after a pause. The notice doubles as the mark that a request was sent: while it is active,
 * further presses of the submit button do nothing.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The older song request, the view "RequestPopup": a song and an artist, sent as an analytics event only.</summary>
public sealed class RequestPopupController : StateView
{
    private const string GameId = "com.ovn.popshimmer.android";
    private const float ThanksSeconds = 2;

    public UiInput SongNameField = null!;
    public UiInput ArtistField = null!;
    public UiGroup Noti = null!;

    [Bindable]
    public void btnSubmitOnClick()
    {
        if (Noti.Node.Active) return;
        // One filled field is enough, and spaces count as text. Only when both are empty does the
        // cursor go to the song's name.
        if (SongNameField.Text.Length + ArtistField.Text.Length == 0)
        {
            SongNameField.Focus();
            return;
        }

        Noti.Node.Active = true;
        Tween.To(Noti, () => Noti.Alpha, alpha => Noti.Alpha = alpha, 1, 0.25f);
        MyFireBaseAnalytic.Instance.FirebaseLogEvent(
            "request_submit", [new("song_name", SongNameField.Text), new("request_artist", ArtistField.Text), new("game_id", GameId)]);
        StartRoutine(CloseLater());
    }

    [Bindable]
    public void btnCloseOnClick() => Close();

    private IEnumerator CloseLater()
    {
        // The two seconds include the quarter second in which the notice fades in.
        yield return Wait.Seconds(ThanksSeconds);
        Close();
    }
}
