/*
 * Checks how message popups answer: which callbacks run, in which order and how often. Popups are
 * opened through SceneManager with callbacks from Say, which write into _heard, and are then
 * answered by taps, keys, direct calls or the passing of time.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class PopupTests : IDisposable
{
    private readonly GameDriver _game = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _game.Dispose();

    private Action Say(string what) => () => _heard.Add(what);

    [Fact]
    public void A_message_answers_once_and_tells_when_it_is_gone()
    {
        SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            title = "Title",
            content = "Text",
            OnYes = Say("yes"),
            OnClose = Say("close"),
            OnShowComplete = Say("shown"),
            OnHideComplete = Say("hidden"),
        });
        _game.Run(0.5);
        // The place is looked up once, so the later taps still land there when the button is
        // already on its way out. Three taps must give one answer, with "hidden" last.
        var yes = _game.PlaceOf("MainButton");
        for (var i = 0; i < 3; i++) _game.Host.Tap(yes);
        _game.Run(0.5);
        Assert.Equal(["shown", "yes", "close", "hidden"], _heard);
        Assert.False(ViewFramework.HasPopup);
    }

    [Fact]
    public void A_closed_message_cannot_be_confirmed_again()
    {
        _game.Open(Scenes.MessagePopup, new MessagePopupData { type = MessagePopupType.Ok, content = "Text", OnConfirm = Say("ok") });
        var popup = GameDriver.Find<MessagePopup>();
        // Called directly, since a tap might not reach a closing popup. The second call must do
        // nothing.
        popup.OnConfirmClicked();
        popup.OnConfirmClicked();
        Assert.Equal(["ok"], _heard);
    }

    /// <summary>
    /// The box has an action but no text for its button, which must be shown all the same, or the
    /// question could not be answered.
    /// </summary>
    [Fact]
    public void A_box_with_an_action_but_no_button_text_can_be_confirmed()
    {
        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopupNew, new MessageBoxDataModel("a", Say("yes")));
        _game.Settle();
        _game.Tap("MainButton");
        Assert.Equal(["yes"], _heard);
    }

    [Fact]
    public void The_quit_question_is_answered_by_escape_and_by_its_buttons()
    {
        SceneManager.Instance.QuitGame();
        _game.Run(0.5);
        // Escape counts as a no: the popup goes and no quit is requested. Only the button in the
        // second round requests it.
        _game.Host.PressKey("Escape");
        _game.Run(0.5);
        Assert.False(ViewFramework.HasPopup || World.QuitRequested);
        SceneManager.Instance.QuitGame();
        _game.Run(0.5);
        _game.Tap("MainButton");
        Assert.True(World.QuitRequested);
    }

    [Fact]
    public void A_box_can_keep_the_back_key_and_can_close_by_itself()
    {
        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopupNew,
            new MessageBoxDataModel { message = "a", messageYes = "b", keyBack = Say("back") });
        // With keyBack set, Escape runs that action and leaves the box open, so the second press
        // is heard as well.
        _game.Run(0.5);
        _game.Host.PressKey("Escape");
        _game.Host.PressKey("Escape");
        Assert.Equal(["back", "back"], _heard);
        ViewFramework.CloseAll();
        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopupNew, new MessageBoxDataModel
        {
            message = "a",
            messageYes = "b",
            timeAutoClose = 2,
            OnYesButtonClicked = Say("yes"),
            OnNoButtonComplete = Say("no"),
        });
        // With timeAutoClose at 2 the box is still there after 2 seconds and gone by 2.6. Closing
        // by itself runs neither button's action, so _heard keeps its two entries.
        _game.Run(2);
        Assert.True(ViewFramework.HasPopup);
        _game.Run(0.6);
        Assert.False(ViewFramework.HasPopup);
        Assert.Equal(2, _heard.Count);
    }
}
