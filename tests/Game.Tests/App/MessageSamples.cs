/*
 * Lists named samples of the game's messages, each with an action that brings a running game to
 * the state to be looked at. The actions open popups through the driver, or call the toast and
 * loading singletons and then let time pass.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume.Game.Tests;

internal sealed class MessageSamples : ISamples
{
    public Sample[] All =>
    [
        .. Enum.GetValues<MessagePopupType>().Select(type => new Sample($"Message/{type}", game => Tell(game, type))),
        new("Message/box", game => game.Open(Scenes.MessageBoxPopup, Question())),
        new("Message/storage-full", StorageFull),
        new("Message/toast", game => Toast(game, inCenter: false)),
        new("Message/toast-center", game => Toast(game, inCenter: true)),
        new("Message/loading", Loading),
    ];

    private static void Tell(GameDriver game, MessagePopupType type) => game.Open(Scenes.MessagePopup, new MessagePopupData
    {
        type = type,
        title = Localization.Get("325"),
        content = Localization.Get("140"),
    });

    private static MessageBoxDataModel Question() =>
        new(Localization.Get("367"), Localization.Get("365"), null, Localization.Get("366"), null, Localization.Get("364"));

    /// <summary>A popup of the stack over a view.</summary>
    private static void StorageFull(GameDriver game)
    {
        // The settings view has to be open first, since the popup is meant to be seen lying over
        // it.
        game.Tap("Settings");
        game.Open(Scenes.OverloadHardDisk);
    }

    private static void Toast(GameDriver game, bool inCenter)
    {
        ToastMessage.Instance.ShowText(Localization.Get("1226"), inCenter, 1);
        game.Run(1);
    }

    private static void Loading(GameDriver game)
    {
        // Left visible on purpose: the sample ends with the overlay still up.
        SceneManager.Instance.SetLoadingVisible();
        game.Settle();
    }
}
