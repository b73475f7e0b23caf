/*
 * Fills in the feedback form against a local server, and reads the server's database to see what
 * really arrived. LocalServices.Fault makes the server slow or stops it, and must be set before
 * the send that is to suffer from it. The form keeps its contents after a failure, so later sends
 * in the first test need no new typing.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

public sealed class FeedbackTests
{
    private static FeedbackPopupController Popup => GameDriver.Find<FeedbackPopupController>();

    private static List<string> Stored => LocalServices.Server.Store.Query($"SELECT text FROM feedback", row => row.GetString(0));

    [Fact]
    public void A_failed_or_stopped_upload_keeps_the_form()
    {
        using var game = LocalServices.StartGame();
        game.Open(Scenes.FeedbackPopup);
        // Seven characters without a reason are refused: the field is emptied and a hint is shown.
        game.Type("message", "1234567");
        game.Tap("send");
        Assert.Equal(("", Localization.Get("68")), (Popup.txtMessage.Text, Popup.subFeedBack.Text));

        game.Tap("reason3");
        game.Type("message", "late");
        foreach (var fault in (ServiceFault[])[ServiceFault.Slow, ServiceFault.Stopped])
        {
            LocalServices.Fault = fault;
            game.Tap("send");
            // The button is locked while an upload runs, and its release marks the end of the
            // attempt.
            Assert.False(Popup.btnSubmit.Interactable);
            game.Until(() => Popup.btnSubmit.Interactable, 60);
            Assert.Equal(Localization.Get("feedback.failed"), Popup.subFeedBack.Text);
        }

        game.Press(Keys.Back);

        // Closing the popup ends the upload before its answer.
        (LocalServices.FaultPath, LocalServices.Fault) = ("feedback", ServiceFault.Slow);
        game.Open(Scenes.FeedbackPopup);
        game.Tap("send");
        game.Until(() => LocalServices.IsWaitedFor);
        game.Press(Keys.Back);
        game.Until(() => !LocalServices.IsWaitedFor);
        LocalServices.Fault = ServiceFault.None;
        // Gives an upload that had survived the closing time to arrive now that the server answers
        // again.
        game.Run(2);
        Assert.DoesNotContain(Stored, text => text.EndsWith("late"));

        game.Open(Scenes.FeedbackPopup);
        game.Tap("send");
        // The reason and the message are stored joined without a space, hence "synclate".
        game.Until(() => Stored.Contains("\nMusic doesn't synclate"), 60);
    }

    [Fact]
    public void A_song_request_from_the_settings_is_sent_and_the_form_is_empty_afterwards()
    {
        using var game = LocalServices.StartGame();
        game.Open(Scenes.UserProfilerPopup, ProfilerUserPopup.SettingsOnly);
        // Scrolls the rows so that the request button can be tapped.
        game.Wheel("UserProfilerPopup/Rows", -20);
        game.Tap("request");
        game.Type("message", "Bolero!!");
        game.Tap("send");
        game.Until(() => ViewFramework.CurrentPopup == "UserProfilerPopup", 60);
        Assert.Contains("Bolero!!", Stored);
        game.Tap("request");
        Assert.Equal("", Popup.txtMessage.Text);
    }
}
