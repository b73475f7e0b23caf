/*
 * Shows the icon, name and link of the playlist handed over in the page options, closing at once
 * if there is none, and copies the link on request.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The page with the link of a playlist that is being shared.</summary>
public sealed class SharePlaylistViewController : PlaylistPage
{
    public PictureView icon = null!;
    public UiText playlistName = null!;
    public UiInput link = null!;

    public static void Create(Playlist playlist, Action? onClosed) =>
        Open<SharePlaylistViewController>(new() { ["model"] = playlist }, onClosed);

    public override void OnInitialized()
    {
        if (Options.GetValueOrDefault("model") is not Playlist playlist)
        {
            Close();
            return;
        }

        icon.Show(PlaylistCover.AddressOf(playlist));
        playlistName.Text = playlist.Name;
        link.Text = SharedPlaylistLink.Of(playlist);
    }

    [Bindable]
    public void ButtonCopyToClipboard_OnClick()
    {
        // Read back from the field that OnInitialized filled, since the page keeps no reference to
        // the playlist.
        Clipboard.Text = link.Text;
        Toast("1227");
        PlaylistEventTracking.LogCopyLinkSuccess(playlistName.Text);
    }
}
