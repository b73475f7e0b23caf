using Starlume.Engine;

namespace Starlume;

// The card's heart and add button, and the mark that takes their place while songs are removed from a playlist.
public partial class SongCardUGUI
{
    /// <summary>The main control's distance from the card's edge, alone and beside the two buttons.</summary>
    private const float ControlMargin = 12;
    private const float ControlMarginWithButtons = 48;

    public SongPlaylistButtons? playlistButtons;
    public UiToggle? removeToggle;

    /// <summary>Off where a card is only there to be played.</summary>
    public bool hasPlaylistButtons = true;

    /// <summary>Called with the song's content id, and whether it is marked now.</summary>
    public Action<string, bool>? OnRemoveFromPlaylistToggle { get; set; }

    public void SetRemovePlaylistMode(bool isOn)
    {
        SetActiveSongCardControls(!isOn);
        removeToggle.IfAlive()?.Node.Active = isOn;
    }

    public void RefreshButtonRemoveStatus(bool isOn) => removeToggle.IfAlive()?.SetWithoutNotify(isOn);

    private void OnRemoveToggle(bool isOn) => OnRemoveFromPlaylistToggle?.Invoke(Model.qvnID, isOn);

    private void ShowPlaylistButtons(bool isShown)
    {
        if (!playlistButtons.Alive()) return;
        playlistButtons.Node.Active = isShown && hasPlaylistButtons;
        var rect = controls.Node.Rect!;
        rect.AnchoredPosition = rect.AnchoredPosition with { X = playlistButtons.Node.Active ? -ControlMarginWithButtons : -ControlMargin };
    }

    private void FillPlaylistButtons()
    {
        if (!playlistButtons.Alive()) return;
        ShowPlaylistButtons(playlistButtons.Node.Active);
        playlistButtons.Fill(Model);
    }

    /// <summary>Others can only add to their favourites, which has a button of its own: no hint interrupts them.</summary>
    private void IntroduceAddButton()
    {
        if (playlistButtons.IfAlive()?.add is not { ActiveInHierarchy: true } button || Overlays.Any) return;
        if (PlayerDataService.Instance.GetVipPass() && button.IsInView(1)) PlaylistTutorial.Instance.TutorialAddToPlaylist(button);
    }
}
