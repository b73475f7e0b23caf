using Starlume.Engine;

namespace Starlume;

/// <summary>Continues a playlist's run on the result screen: the next song and its countdown take the place of the usual buttons.</summary>
public sealed class ResultAutoplay : Component
{
    public PlaylistResultComponent group = null!;
    public SongCardUGUI nextCard = null!;

    /// <summary>Congratulates the player after the last song.</summary>
    public Node finished = null!;

    /// <summary>What the result screen hides while the run goes on.</summary>
    public List<Node> normalContent = [];

    private List<Node> _hidden = [];

    private static PlaylistManager Store => PlaylistManager.Instance;

    /// <summary>Does nothing unless a playlist is being played.</summary>
    public void Continue()
    {
        if (!PlaylistManager.IsPlayingPlaylistMode) return;
        if (Store.GetNextSongInSelectedPlaylist() is not { } song)
        {
            Cancel();
            finished.Active = true;
            finished.PopIn();
            return;
        }

        _hidden = normalContent.FindAll(node => node.Active);
        foreach (var node in _hidden) node.Active = false;
        group.Node.Active = true;
        nextCard.from = "nextsong_playlist";
        nextCard.Model = song;
        nextCard.OnSongPlayClicked += OnNextSong;
        group.StartCountDownNextSong(() =>
        {
            if (!PlaylistManager.IsPlayingPlaylistMode || SceneManager.Instance.CurrentScene != Scenes.ResultUI) return;
            // After the end of a pass, the card of a locked song would start a video or a purchase unasked.
            if (SongOffer.Of(song).IsOpen) nextCard.OnSongPlay();
            else Cancel();
        });
    }

    [Bindable]
    public void Cancel()
    {
        if (!PlaylistManager.IsPlayingPlaylistMode) return;
        PlaylistEventTracking.LogNonstopCancel();
        Store.SetIsPlayingPlaylistMode(false, Store.AutoplayPlaylistID);
        group.Node.Active = false;
        foreach (var node in _hidden) node.Active = true;
        Store.ResetPlayListChecking();
    }

    /// <summary>A locked song ends the run, which would otherwise leave the screen without buttons.</summary>
    private void OnNextSong(SongCardUGUI card, ConfigSongDataItem song)
    {
        if (SongOffer.Of(song).IsOpen) group.Enabled = false;
        else Cancel();
    }
}
