/*
 * Shows the song passed as its data, and on opening also settles the notice about affordable
 * songs. The player then plays the song or closes the popup.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Tells that a song is bought and offers to play it.</summary>
public sealed class SongpurchasedPopup : SSController
{
    public SongCover cover = null!;
    public UiText lbl1 = null!;
    public UiText lbl2 = null!;
    public UiText lbl3 = null!;
    [NotAuthored] public ConfigSongDataItem? model;

    public bool ShouldProcessSongItemClick { get; private set; } = true;

    public static void PlaySong(ConfigSongDataItem song) => SongItemShop.PlaySong(song);

    public override void OnSet(object? data)
    {
        model = data as ConfigSongDataItem;
        ShouldProcessSongItemClick = true;
        if (model != null) cover.Fill(model);
        lbl1.SetMarkup(Localization.Get("317").Replace("-", "<b>{0}</b>"), model?.songName ?? "");
        // One text holds both labels, divided by a hyphen: "Now-Later" gives "Now" and "Later".
        // Without a hyphen the pattern fails and both labels stay as they were.
        if (Localization.Get("318").Split('-') is [var now, var later, ..]) (lbl2.Text, lbl3.Text) = (now, later);
        MessageBuyNewSongPopup.MarkKnown();
    }

    public override void OnKeyBack()
    {
        if (IsManagerFree) Clocse();
    }

    [Bindable]
    public void ClickPlay()
    {
        if (model == null)
        {
            Clocse();
            return;
        }

        if (!ShouldProcessSongItemClick) return;
        // Lowered before the song starts, so a second tap does nothing; OnSet raises it again.
        ShouldProcessSongItemClick = false;
        PlaySong(model);
    }

    [Bindable]
    public void Clocse() => OnClose();
}
