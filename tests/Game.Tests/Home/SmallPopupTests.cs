/*
 * Checks small popups and one avatar, each for a single promise: what a request must contain, when
 * a shared picture is released, what the back key may close, and which picture stays after a
 * failed download. The tests share only the game that is started for each of them.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

public sealed class SmallPopupTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_older_song_request_needs_one_field_and_closes_by_itself()
    {
        var events = EventLog.Listen();
        ViewFramework.OpenPopup("RequestPopup");
        _game.Tap("send");
        // With both fields empty nothing is sent, so the notice stays hidden.
        Assert.False(GameDriver.Find<RequestPopupController>().Noti.Node.Active);
        _game.Type("artist", "Satie");
        _game.Tap("send");
        _game.Until(() => !Overlays.Any);
        // The artist alone is enough and the song name is logged empty. Single also proves that
        // the first tap on send logged no request.
        Assert.Contains("song_name=\nrequest_artist=Satie", Assert.Single(events.Lines, line => line.Contains("request_submit,")));
    }

    [Fact]
    public void The_share_preview_releases_its_picture_without_a_post()
    {
        var request = new IResultShareRequest { texture = BuiltIn.Load<Texture>("app-icon") };
        _game.Open(Scenes.ShowImageShare, request);
        // The picture must live as long as the preview shows it; closing the preview releases it.
        Assert.True(request.texture.Alive());
        _game.Press(Keys.Back);
        _game.Until(() => !request.texture.Alive());
    }

    [Fact]
    public void The_lock_overlay_holds_the_back_key_until_it_is_hidden()
    {
        var target = new Node("Button").Add<GotoScene>();
        target.sceneName = Scenes.ChooseLanguagePopUp;
        target.GoPopUp();
        SSSceneManager.Instance!.ShowLoading(delay: 0, isLockScene: true);
        _game.Run(0.5);
        _game.Host.PressKey(Keys.Back);
        _game.Run(0.5);
        // Back was pressed under the lock, so the popup must still be there; the same key closes
        // it once the lock is gone.
        Assert.Equal("ChooseLanguagePopUp", ViewFramework.CurrentPopup);
        SSSceneManager.Instance.HideLoading();
        _game.Press(Keys.Back);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void An_avatar_keeps_its_picture_when_a_download_fails()
    {
        var avatar = Template.Parse("Avatar", "<Node id='a'><UiImage/><ShaderAvatar image='#a'/></Node>").Build<ShaderAvatar>();
        var arrivals = 0;
        // A file address gives a download that works without a network.
        avatar.DownloadFacebookAvatar("file://" + BuiltIn.FileOf("app-icon.png"), () => arrivals++);
        _game.Until(() => arrivals == 1, 60);
        var shown = avatar.image.Sprite;
        avatar.DownloadFacebookAvatar("", () => arrivals++);
        _game.Run(0.5);
        // An empty address fails: the callback does not run again, and the very same sprite stays
        // in place.
        Assert.True(arrivals == 1 && shown.Alive() && ReferenceEquals(shown, avatar.image.Sprite));
    }
}
