/*
 * Receives the bought song as the popup's data and fills the cover and name from it; the player
 * then either starts the song or closes the popup, which announces the shop's purchase effect.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Asks whether to play the song that was just bought in the song shop.</summary>
public sealed class BuySongPopUpInShop : StateView
{
    public SongCover cover = null!;
    public UiText lbSongName = null!;
    [NotAuthored] public ConfigSongDataItem model = null!;

    public static void Open(ConfigSongDataItem song) => ViewFramework.OpenPopup(nameof(BuySongPopUpInShop), song);

    public static void PlaySong(ConfigSongDataItem song) => SongItemShop.PlaySong(song);

    public override void OnSet(object? data)
    {
        model = (ConfigSongDataItem)data!;
        cover.Fill(model);
        lbSongName.SetKey("373", model.songName);
    }

    /// <summary>
    /// The back key counts as declining, so the effect is still announced.
    /// </summary>
    public override void OnKeyBack() => LaterPlay();

    [Bindable]
    public void PlaySongNow()
    {
        // Once the popup has closed, a further tap is ignored.
        if (!IsOpen) return;
        Close();
        RuntimePermission.Ensure(() => PlaySong(model));
    }

    [Bindable]
    public void LaterPlay()
    {
        Close();
        MessageBus.Annouce(new Message(MessageBusType.PlayEffectShopBuySong));
    }
}
